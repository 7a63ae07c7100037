#include "platform/windows/control.h"

#include "platform/windows/inside.h"

#include <QApplication>
#include <QTextDocument>

namespace windows {

QString plainTip(const QString &text)
{
    return Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text;
}

Control::Control(const Place &place, QWidget *widget)
    : widget_(widget), form_(place.form), name_(place.name), index_(place.index)
{
    if (!widget_)
        return;
    if (!widget_->parentWidget())
        widget_->setParent(place.parent);
    if (!name_.isEmpty())
        widget_->setObjectName(name_ + '(' + QString::number(index_) + ')');
    if (widget_->focusPolicy() != Qt::NoFocus)
        Inside::window(*form_).focus.watch(widget_, *this);
}

Control::~Control() = default;

void Control::enabled(bool enabled)
{
    enabled_ = enabled;
    enabledChanged();
}

void Control::visible(bool visible)
{
    visible_ = visible;
    visibleChanged();
}

void Control::leaveOut()
{
    QSizePolicy policy = widget_->sizePolicy();
    policy.setRetainSizeWhenHidden(false);
    widget_->setSizePolicy(policy);
    visible(false);
}

void Control::enabledChanged()
{
    widget_->setEnabled(enabled_);
}

void Control::visibleChanged()
{
    widget_->setVisible(visible_);
}

void Control::toolTip(const QString &text)
{
    if (widget_)
        widget_->setToolTip(plainTip(text));
}

void Control::colors(Color text, Color back)
{
    if (!widget_)
        return;
    QPalette palette;
    const auto set = [&](Color color, std::initializer_list<QPalette::ColorRole> roles) {
        for (const auto role : roles) {
            if (color)
                palette.setColor(QPalette::All, role, QColor(*color));
        }
    };
    set(text, {QPalette::Text, QPalette::WindowText});
    set(back, {QPalette::Base, QPalette::Window});
    widget_->setPalette(palette);
}

void Control::weight(Weight weight)
{
    if (!widget_)
        return;
    QFont font = QApplication::font();
    font.setBold(weight != Weight::Plain);
    if (weight == Weight::Result)
        font.setPointSizeF(font.pointSizeF() * 1.25);
    widget_->setFont(font);
}

void Control::focus()
{
    if (widget_)
        Inside::window(*form_).focus.ask(*this);
}

bool Control::focused() const
{
    return form_->focused() == this;
}

void Control::guarded(const std::function<void()> &step)
{
    if (form_->Estado() != espDescargado)
        Inside::guarded(form_->caption(), step);
}

} // namespace windows
