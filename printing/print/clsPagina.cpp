#include "printing/print/clsPagina.h"

#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <algorithm>

namespace print {

clsPagina::clsPagina(const DefinitionLine &linea)
    : strCodigo_(core::upper(linea.field(2))), strDescripcion_(linea.field(3)),
      strFichero_(core::upper(linea.field(4))), strTag_(core::upper(linea.field(6))),
      booVital_(core::sameText(linea.field(5), u"S"))
{
}

QString clsPagina::strPropiedadesGrid() const
{
    return QStringList{strCodigo_, strDescripcion_, strFichero_, booVital_ ? "S" : "N", strTag_}
        .join(u'\t');
}

QString clsPagina::strPropiedadesCampos(int posicion) const
{
    return posicion >= 1 && posicion <= lngNumCampos()
               ? campos_[static_cast<std::size_t>(posicion - 1)].strPropiedadesGrid()
               : QString();
}

bool clsPagina::booImprimible(const files::Values &datos) const
{
    return booVital_ || std::ranges::any_of(campos_, [&](const clsCampoImpresion &campo) {
               return campo.booVital() && !core::blank(campo.strValor(datos));
           });
}

bool clsPagina::ImprimirPreImpreso(Documento &documento, const QString &ruta) const
{
    core::Steps steps("Imprimir Preimpreso");
    const QString fondo = core::joinPath(ruta, strFichero_);
    const bool ok = steps.run([&] {
        if (!core::fileExists(fondo))
            throw core::Error(core::Error::FileNotFound, {}, fondo);
        if (!documento.fondo(fondo))
            throw core::Error(core::Error::FileFailure, {}, fondo);
    });
    return documento.borrador() && ok;
}

bool clsPagina::ImprimirCampos(Documento &documento, const files::Values &datos) const
{
    bool ok = true;
    for (const clsCampoImpresion &campo : campos_)
        ok = campo.ImprimirCampo(documento, datos) && ok;
    return ok;
}

bool clsPagina::ImprimirFilas(Documento &documento, const files::Values &datos,
                              files::Values &lista, int maximo) const
{
    bool ok = true;
    for (const clsCampoImpresion &campo : campos_)
        if (!campo.booTabla())
            ok = campo.ImprimirCampo(documento, datos) && ok;
    for (int fila = 1; fila <= maximo && !lista.isEmpty(); ++fila) {
        core::Steps steps("Imprimir Página Listado");
        ok = steps.run([&] {
            for (const clsCampoImpresion &campo : campos_)
                if (campo.booTabla())
                    ok = campo.ImprimirCampo(documento, lista.inner(1), fila) && ok;
        }) && ok;
        lista.remove(1);
    }
    return ok;
}

bool clsPagina::ImprimirPrueba(Documento &documento) const
{
    bool ok = true;
    for (const clsCampoImpresion &campo : campos_)
        ok = campo.ImprimirCampoPrueba(documento) && ok;
    return ok;
}

} // namespace print
