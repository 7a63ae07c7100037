#pragma once

#include "platform/core/inifile.h"
#include "printing/helpers/printrun.h"

namespace registry {

// The course of a run: its parameters, its records in the error file, its counters.
class clsControl {
public:
    clsControl() = default;
    ~clsControl();
    clsControl(const clsControl &) = delete;
    clsControl &operator=(const clsControl &) = delete;

    helpers::PrintRun run{"RM_KVA"};

    // False when a parameter is missing that the run needs.
    bool booLeer_ParametrosINI(const QString &fichero);
    QString strParametroINI(const QString &clave) const;
    int intCopias(const QString &clave) const;

    void booError_Logico(const QString &codigo, const QString &tipo,
                         const QString &descripcion = {});

    void ProcesoDatos_Iniciar();
    // How the one return of a run ended.
    void Declaracion_Terminar(helpers::PrintRun::End fin, bool booGenerarImpreso);
    void ProcesoDatos_Finalizar(helpers::PrintRun::End fin, bool booGenerarImpreso);

private:
    bool booEmitir(const char *clave) const { return strParametroINI(clave) != u"N"; }
    void escribir(const QString &clave, const QString &valor) const;

    QString fichero_;
    core::IniContent parametros_;
    int intNumero_ = 0; // of the return in work
    int intImpresas_ = 0;
    int intNo_Impresas_ = 0;
};

} // namespace registry
