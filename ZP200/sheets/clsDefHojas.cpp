#include "ZP200/sheets/clsDefHojas.h"

#include "general/FuncConversionYColecciones.h"
#include "general/descomponerRegistro.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"
#include "printing/print/definition.h"

#include <map>

namespace ZP200 {
namespace {

constexpr int CAMPOS = 16;

// The object of each counter: columns of one list have the same.
std::map<int, QString> objetosPorContador(const objects::clsgestorObjetos &gestor)
{
    std::map<int, QString> result;
    for (const objects::clsDefinicionObjeto &objeto : gestor.Objetos())
        for (const QString &propiedad : objeto.ListaPropiedades())
            result.try_emplace(gestor.lngContador(objeto.strNombre(), propiedad),
                               objeto.strNombre());
    return result;
}

} // namespace

QString clsDefHoja::strPaginaEuskera() const
{
    return (strPagina.startsWith(u"200") ? "202" : "203") + strPagina.right(2);
}

bool clsDefHojas::booCargar(const QString &hojas, const QString &impresion,
                            const objects::clsgestorObjetos &gestor)
{
    colDefHojas_.clear();
    core::Steps steps("LeerDefHojas");
    steps.run([&] {
        for (const QString &linea : core::readLines(hojas)) {
            if (core::blank(linea))
                continue;
            const QStringList campos = general::descomponerRegistro(linea, "|", CAMPOS);
            clsDefHoja hoja;
            hoja.strPagina = campos[0];
            hoja.strInternet = core::upper(campos[1]);
            hoja.strAnexo = core::upper(campos[2]);
            hoja.strEspecial = core::upper(campos[3]);
            for (int lista = 4; lista < CAMPOS; lista += 3)
                if (const int contador = general::lngPAN_MEM(campos[lista]); contador > 0)
                    hoja.colListas.push_back(
                        {contador, general::lngPAN_MEM(campos[lista + 1]), campos[lista + 2]});
            colDefHojas_.add(std::move(hoja), campos[0]);
        }
        cargarCampos(impresion, gestor);
    });
    return steps.ok();
}

void clsDefHojas::cargarCampos(const QString &impresion, const objects::clsgestorObjetos &gestor)
{
    const std::map<int, QString> objetos = objetosPorContador(gestor);
    const auto objeto = [&](int contador) {
        const auto found = objetos.find(contador);
        return found == objetos.end() ? QString::number(contador) : found->second;
    };
    for (const print::DefinitionLine &linea : print::readDefinition(impresion)) {
        clsDefHoja *hoja = colDefHojas_.find(linea.field(2));
        if (!hoja)
            continue; // the Basque pages have the fields of the Spanish ones
        if (linea.kind == print::DefinitionLine::Page) {
            hoja->booApaisada = core::sameText(linea.field(6), u"APAISADA");
            continue;
        }
        CampoHoja campo;
        campo.uso = core::upper(linea.field(11)).leftJustified(1).front();
        campo.contador = general::lngPAN_MEM(linea.field(6));
        campo.py = general::lngPAN_MEM(linea.field(3));
        campo.px = general::lngPAN_MEM(linea.field(4));
        campo.longitud = general::lngPAN_MEM(linea.field(14));
        campo.alineacion = linea.field(10);
        campo.tipo = linea.field(9);
        if (campo.uso == u'L')
            for (std::size_t lista = 0; lista < hoja->colListas.size() && campo.lista < 0; ++lista)
                if (objeto(hoja->colListas[lista].contador) == objeto(campo.contador))
                    campo.lista = static_cast<int>(lista);
        hoja->colCampos.push_back(std::move(campo));
    }
}

std::vector<const clsDefHoja *> clsDefHojas::hojas(const QString &modelo) const
{
    std::vector<const clsDefHoja *> result;
    for (const clsDefHoja &hoja : colDefHojas_)
        if (hoja.strModelo() == modelo && hoja.strAnexo != u"A")
            result.push_back(&hoja);
    return result;
}

} // namespace ZP200
