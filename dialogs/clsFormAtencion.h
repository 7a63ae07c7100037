#pragma once

#include "platform/core/property.h"
#include "platform/windows/form.h"

#include <array>

namespace dialogs {

// How to reach the help desks: one for the tax, one for the program. Every text is the caller's.
class clsFormAtencion : public windows::Form {
public:
    clsFormAtencion();

    core::Property<QString> strVigencia; // blank: no line
    core::Property<QString> strIMPHorario;
    core::Property<QString> strIMPTelefono;
    // Index 0 is the label, 1 the address that a click opens, 2 what follows it.
    void strIMPEmail(int p_intIndex, const QString &p_str) { impEmail_.at(p_intIndex) = p_str; }
    core::Property<QString> strFUNHorario;
    core::Property<QString> strFUNTelefono;
    void strFUNEmail(int p_intIndex, const QString &p_str) { funEmail_.at(p_intIndex) = p_str; }
    void strWeb(int p_intIndex, const QString &p_str) { web_.at(p_intIndex) = p_str; }
    core::Property<QString> strIdioma;
    core::Property<QString> strCaptionForm;
    core::Property<QString> strConsulta;
    core::Property<QString> strCosto;
    core::Property<QString> strImpuesto;
    core::Property<QString> strFuncionamiento;

    // Returns when the user has closed it.
    void Show();

protected:
    void load() override;

private:
    using Link = std::array<QString, 3>;

    void service(const QString &name, const QString &heading, const QString &hours,
                 const QString &telephone, const Link &email);
    void text(const QString &name, const QString &text,
              windows::Label::Look look = windows::Label::Look::Plain);
    void link(const QString &name, const Link &texts, const QString &scheme);

    Link impEmail_;
    Link funEmail_;
    Link web_;
};

} // namespace dialogs
