#pragma once

#include "main/fields/frmAsistente.h"
#include "main/filing/clsGestorPGC.h"

namespace returnwindow {
class frmDeclaracion;
}

namespace filing {

// Leads the user from a file of balances to the amounts of the open return. It ends with
// espAceptado when they were imported.
class frmPGC : public fields::frmAsistente {
public:
    explicit frmPGC(program::Mainbas &programa)
        : frmAsistente("frmPGC"), programa_(programa), gestor_(programa)
    {
    }

protected:
    void load() override;
    void closeAsked() override;
    void PasoMostrado() override;
    bool booValidarEstado() override;
    int lngSiguiente() const override;
    int lngAnterior() const override;
    QString strSiguiente(bool booFin) const override;

private:
    QString strMensaje(const char *strCodigo) const;
    bool booRechazar(const char *strCodigo, const char *strControl) const;
    void cargarOpciones();
    void cargarFichero();
    void cargarLista(int etiqueta, int indice);
    void EscogerFichero();
    bool booLeerFichero();
    QString strPregunta() const;
    bool booImportar();
    void Mem_Pan();
    // The other program works on; nothing here can be used meanwhile.
    bool booEsperando(const std::function<bool()> &trabajo);

    program::Mainbas &programa_;
    clsGestorPGC gestor_;
    std::shared_ptr<services::clsListaRegistros> empresas_;
    std::shared_ptr<services::clsRegistro> empresa_; // whose accounts are imported
    bool booOcupado_ = false;
};

// Shows it for the open return, whose window this is. Imported amounts are saved.
void MostrarPGC(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana);

} // namespace filing
