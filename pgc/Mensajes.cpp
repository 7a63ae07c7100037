#include "pgc/Mensajes.h"

#include "platform/core/notices.h"
#include "platform/windows/form.h"

namespace pgc {

Mensajes::Mensajes(core::Database &bd, const QString &strIdioma)
{
    const QString columna = strIdioma == u"E" ? "EUS" : "CAS";
    for (const auto &fila : bd.query("SELECT GRP,NDX," + columna + " FROM T_MENSAJES"))
        textos_[{fila.value("GRP").toText(), fila.value("NDX").toInt()}] =
            fila.value(columna).toText();
}

QString Mensajes::strMensaje(int codigo, const QString &grupo) const
{
    const auto texto = textos_.find({grupo, codigo});
    if (texto != textos_.end())
        return texto->second;
    core::notices().inform({}, core::inLanguage("No se pudo encontrar el mensaje '%1' de '%2'.",
                                                "Ezin izan da aurkitu '%1' mezua ('%2').")
                                   .arg(codigo)
                                   .arg(grupo));
    return {};
}

void Mensajes::CargarMensajes(windows::Form &form, const QString &grupo, int codigoTitulo) const
{
    form.caption(strMensaje(codigoTitulo, grupo));
    for (windows::Control *control : form.controls())
        if (control->tag().startsWith(u'L'))
            control->caption(strMensaje(control->tag().mid(1).toInt(), grupo));
}

void Mensajes::informar(int codigo, const QString &grupo) const
{
    core::notices().inform(TITULO, strMensaje(codigo, grupo));
}

} // namespace pgc
