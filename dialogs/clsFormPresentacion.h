#pragma once

#include "platform/core/property.h"
#include "platform/windows/form.h"

namespace dialogs {

// Presents a program in both languages side by side.
class clsFormPresentacion : public windows::Form {
public:
    clsFormPresentacion() : Form("FormPresentacion", Kind::Dialog) {}

    core::Property<QString> strTituloCas;
    core::Property<QString> strMsgCas1;
    core::Property<QString> strMsgCas2;
    core::Property<QString> strTituloEus;
    core::Property<QString> strMsgEus1;
    core::Property<QString> strMsgEus2;

    void Show();

protected:
    void load() override;
};

} // namespace dialogs
