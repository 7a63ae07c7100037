#include "DocAdjuntos/F_ALEG_DOCU.h"

#include "interface/RecordForm.h"

namespace DocAdjuntos {

using core::inLanguage;

void F_ALEG_DOCU::load()
{
    caption(registro_->objDefinicion()->objDefItem(strCampo_)->strDescripcion);
    auto &titulo = header().add<windows::Label>("lblTitulo");
    titulo.look(windows::Label::Look::Title);
    titulo.caption(caption());
    auto &texto = area().add<windows::TextArea>("txtMemo", 0, {.grow = true});
    texto.fixedPitch(escrito_.clase().intAncho);
    strGuardado_ = registro_->strValor(strCampo_);
    texto.text(strGuardado_);
    strInicial_ = texto.text();

    footer().space();
    auto &aceptar = footer().add<windows::Button>("cmd", 0);
    aceptar.caption(inLanguage("&Aceptar", "&Onartu"));
    aceptar.onClick = [this] { Aceptar(); };
    auto &cancelar = footer().add<windows::Button>("cmd", 1);
    cancelar.caption(inLanguage("&Cancelar", "&Utzi"));
    cancelar.onClick = [this] { close(windows::espCancelado); };
}

void F_ALEG_DOCU::closeAsked()
{
    if (mayEnd())
        close(windows::espCancelado);
}

bool F_ALEG_DOCU::mayEnd()
{
    return control<windows::TextArea>("txtMemo").text() == strInicial_ ||
           interface::descartar(caption());
}

void F_ALEG_DOCU::Aceptar()
{
    QString strTexto = control<windows::TextArea>("txtMemo").text();
    // One that was taken back to what it was changes nothing.
    registro_->strValor(strCampo_, strTexto == strInicial_
                                       ? strGuardado_
                                       : strTexto.replace('\'', '"').replace('\t', ' '));
    services::Registros registros;
    registros.add(registro_, "ESCRITO");
    if (escrito_.Guardar(registros, {strCampo_}))
        close(windows::espAceptado);
}

} // namespace DocAdjuntos
