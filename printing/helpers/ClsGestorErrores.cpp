#include "printing/helpers/ClsGestorErrores.h"

#include "platform/core/bytefile.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

namespace helpers {
namespace {

const QString FORMAT = QStringLiteral("ERROR");

bool booGrave(const QString &tipo)
{
    return tipo == "GRV" || tipo == "GRAVE";
}

} // namespace

bool ClsGestorErrores::booInicializar(const QString &p_strFichero)
{
    return procesador_.booFormatos_Cargar(p_strFichero);
}

bool ClsGestorErrores::booGrabarErrorEjGrave(const QString &p_strDescripcion,
                                             const QString &p_strRef)
{
    return booGrabarError({.strCodigo = strCodigoErroresEjecucion(),
                           .strTipo = "GRAVE",
                           .strDescripcion = p_strDescripcion,
                           .strReferencia = p_strRef});
}

bool ClsGestorErrores::booGrabarListaErrores(const std::vector<ErrorEjecucion> &errores)
{
    core::Steps steps("Grabar Error");
    steps.run([&] {
        // The file is there afterwards, also without an error.
        core::ByteFile(strFicheroErrores(), core::ByteFile::Mode::Change);
        for (const ErrorEjecucion &error : errores)
            for (const QString &registro : registros(error))
                core::appendLine(strFicheroErrores(), registro);
    });
    return steps.ok();
}

// Only the first record of an error bears its code and type, so that it counts once.
QStringList ClsGestorErrores::registros(const ErrorEjecucion &error) const
{
    QStringList piezas = DescomponerDescripcion(error.strDescripcion);
    if (piezas.isEmpty() && booGrave(error.strTipo))
        piezas += QString(); // without a record the run would pass for a success

    QStringList lineas;
    for (const QString &pieza : piezas) {
        const bool primera = lineas.isEmpty();
        files::Values datos;
        for (const core::Value &valor :
             {core::Value(error.intCorrelativo), core::Value(""), core::Value(error.strReferencia),
              core::Value(""), core::Value(primera ? error.strCodigo : QStringLiteral("000")),
              core::Value(""), core::Value(primera ? error.strTipo : QStringLiteral("-----")),
              core::Value(""), core::Value(pieza)})
            datos.add(valor);
        lineas += procesador_.strCOL_FTO(FORMAT, datos);
        if (lineas.back().isEmpty())
            throw core::Error(core::Error::InvalidCall,
                              core::inLanguage("No se ha podido componer el registro de error",
                                               "Ezin izan da akatsaren erregistroa osatu"));
    }
    return lineas;
}

QStringList ClsGestorErrores::DescomponerDescripcion(const QString &descripcion) const
{
    const int ancho = qMax(1, procesador_.lngLongitudCampo(FORMAT, {}, "DESCRIPCION_ERROR"));
    return core::pieces(descripcion, ancho);
}

} // namespace helpers
