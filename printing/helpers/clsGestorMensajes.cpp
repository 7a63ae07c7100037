#include "printing/helpers/clsGestorMensajes.h"

#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

namespace helpers {
namespace {

constexpr qsizetype FIELDS = 4;

QString normal(const QString &text)
{
    return core::upper(core::trimmed(text));
}

QString clave(const QString &codigo, const QString &tipo)
{
    return normal(codigo) + u'_' + normal(tipo);
}

} // namespace

bool clsGestorMensajes::booCargarTabla()
{
    core::Steps steps("Cargar Tabla");
    steps.run([&] {
        for (const QString &line : core::readLines(strFicheroMensajes())) {
            const QStringList fields = line.split(u'|');
            if (fields.size() > FIELDS)
                return steps.fail();
            if (fields.size() < FIELDS)
                throw core::Error(core::Error::InvalidCall, {}, line);
            tabla_.add({fields[2], fields[3]}, clave(fields[0], fields[1]));
        }
    });
    return steps.ok();
}

QString clsGestorMensajes::strMensaje(const QString &strCodigo, const QString &strTipo,
                                      const QString &strIdioma) const
{
    const Mensaje *mensaje = tabla_.find(clave(strCodigo, strTipo));
    if (!mensaje) {
        core::notices().show({"Mensaje",
                              QString("No se encuentra el mensaje Tipo: '%1', Código: '%2'")
                                  .arg(normal(strTipo), normal(strCodigo)),
                              core::Icon::Warning});
        return {};
    }
    const QString &texto = normal(strIdioma) == "E" ? mensaje->strEuskera : mensaje->strCastellano;
    return blanks_ == Blanks::Kept ? texto : core::trimmed(texto);
}

} // namespace helpers
