#include "ZP200/return/clsContadores.h"

#include "general/FuncConversionYColecciones.h"
#include "general/descomponerRegistro.h"
#include "platform/core/error.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

namespace ZP200 {

bool clsContadores::booCargar(const QString &fichero)
{
    contadores_.clear();
    cajas_.clear();
    core::Steps steps("Cargar Contadores");
    QStringList lineas;
    if (!steps.run([&] { lineas = core::readLines(fichero); }))
        return false;
    const auto repetido = [](int numero) { throw core::Error::keyExists(QString::number(numero)); };
    for (const QString &linea : lineas) {
        const QStringList campos = general::descomponerRegistro(linea, "@", 4);
        const int partida = general::lngPAN_MEM(campos[0]);
        const int contador = general::lngPAN_MEM(campos[1]);
        const char16_t tipo = campos[2].size() == 1 ? campos[2][0].unicode() : u'?';
        steps.run([&] {
            if (contador > 0 && !cajas_.try_emplace(contador, Caja{partida, campos[3]}).second)
                repetido(contador);
        });
        steps.run([&] {
            if (partida < 1 || !QStringView(u"NAB").contains(tipo))
                return;
            // A company's own line comes first, wherever it stands.
            if (tipo != u'N')
                contadores_.insert_or_assign({tipo, partida}, contador);
            else if (!contadores_.try_emplace({tipo, partida}, contador).second)
                repetido(partida);
        });
    }
    return steps.ok();
}

bool clsContadores::booObtenerContador(QChar tipo, Partida partida, int &contador) const
{
    const int numero = static_cast<int>(partida);
    auto found = contadores_.find({tipo.unicode(), numero});
    if (found == contadores_.end())
        found = contadores_.find({u'N', numero});
    if (found == contadores_.end())
        return false;
    contador = found->second;
    return true;
}

int clsContadores::intPartida(int contador) const
{
    const auto found = cajas_.find(contador);
    return found == cajas_.end() ? 0 : found->second.partida;
}

QString clsContadores::strFormatoEspecial(int contador) const
{
    const auto found = cajas_.find(contador);
    return found == cajas_.end() ? QString() : found->second.formato;
}

} // namespace ZP200
