#include "ZP200/checks/clsJustificantes.h"

#include "general/descomponerRegistro.h"
#include "platform/core/error.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace ZP200 {
namespace {

// Each is needed when one of its boxes holds an amount.
constexpr struct {
    const char *codigo;
    int partidas[5];
} reglas[] = {{"J02", {481, 472, 471, 1526, 1528}},
              {"J03", {589}},
              {"J04", {1189, 1191}},
              {"J05", {640, 644}}};

// The boxes: their number, then a Spanish and a Basque text for each.
constexpr int numero = 1256;
constexpr int textos = 1257;
constexpr int lugares = 20;

} // namespace

bool clsJustificantes::booCargarJustificantes(const QString &fichero)
{
    colJustificantes_.clear();
    core::Steps steps("Cargar Justificantes");
    steps.run([&] {
        for (const QString &linea : core::readLines(fichero)) {
            const QStringList campos = general::descomponerRegistro(linea, "|", 3);
            if (!colJustificantes_.try_emplace(core::upper(campos[0]), campos[1], campos[2]).second)
                throw core::Error::keyExists(campos[0]);
        }
    });
    return steps.ok();
}

bool clsJustificantes::booCalcularJustificantesNecesarios(clsDeclaracionSociedades &dec,
                                                          const QStringList &ficheros) const
{
    std::vector<Textos> necesarios;
    for (const auto &[codigo, partidas] : reglas) {
        if (std::ranges::all_of(partidas,
                                [&](int partida) { return dec.curPartida(partida) == 0; }))
            continue;
        const auto found = colJustificantes_.find(codigo);
        if (found == colJustificantes_.end())
            core::notices().inform("Agregar Justificante",
                                   "No se encuentra el justificante que se desea agregar");
        else
            necesarios.push_back(found->second);
    }

    dec.strPartida(numero, QString::number(necesarios.size()));
    QStringList lineas;
    for (int i = 0; i < lugares; ++i) {
        const bool hay = i < std::ssize(necesarios);
        const Textos justificante = hay ? necesarios[static_cast<std::size_t>(i)] : Textos();
        dec.strPartida(textos + 2 * i, justificante.castellano);
        dec.strPartida(textos + 2 * i + 1, justificante.euskera);
        if (hay)
            lineas += dec.strIdioma() == u"E" ? justificante.euskera : justificante.castellano;
    }

    core::Steps steps("Obtener Fichero Justificantes");
    for (const QString &fichero : ficheros)
        if (!core::blank(fichero))
            steps.run([&] { core::writeLines(core::trimmed(fichero), lineas); });
    return steps.ok();
}

} // namespace ZP200
