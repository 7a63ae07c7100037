#include "platform/windows/look.h"

#include "platform/windows/inside.h"

#include <QApplication>
#include <QPainter>
#include <QProxyStyle>
#include <QStyleOption>

#include <cmath>

namespace windows {

namespace {

constexpr unsigned unusableFill = 0xf1f2f4;
constexpr unsigned buttonFill = 0xf7f8fa;
constexpr unsigned pointedFill = 0xe8f0f9;

QPalette ownPalette()
{
    QPalette palette{QColor(buttonFill), QColor(look::Ground)};
    palette.setColor(QPalette::Base, Qt::white);
    palette.setColor(QPalette::AlternateBase, QColor(buttonFill));
    palette.setColor(QPalette::Highlight, QColor(look::Chosen));
    palette.setColor(QPalette::HighlightedText, QColor(look::Ink));
    palette.setColor(QPalette::ToolTipBase, QColor(look::Entered));
    palette.setColor(QPalette::ToolTipText, QColor(look::Ink));
    palette.setColor(QPalette::Link, QColor(look::Accent));
    palette.setColor(QPalette::PlaceholderText, QColor(look::Unusable));
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText}) {
        palette.setColor(role, QColor(look::Ink));
        palette.setColor(QPalette::Disabled, role, QColor(look::Unusable));
    }
    palette.setColor(QPalette::Disabled, QPalette::Base, QColor(unusableFill));
    return palette;
}

// The thickness of a fine line. Whole pixels of the screen: on a desktop that enlarges by 1.5,
// lines would be one pixel here and two there.
double fine(const QPainter &painter)
{
    const double ratio = painter.device()->devicePixelRatioF();
    return std::max(1.0, std::floor(ratio)) / ratio;
}

// A box with a fine edge and broken corners, from plain rectangles: a page has a hundred of them.
void box(QPainter &painter, const QRectF &place, const QColor &fill, const QColor &edge)
{
    const double line = fine(painter);
    const QRectF inner = place.adjusted(line, line, -line, -line);
    painter.fillRect(inner, fill);
    painter.fillRect(QRectF(inner.x(), place.y(), inner.width(), line), edge);
    painter.fillRect(QRectF(inner.x(), inner.bottom(), inner.width(), line), edge);
    painter.fillRect(QRectF(place.x(), inner.y(), line, inner.height()), edge);
    painter.fillRect(QRectF(inner.right(), inner.y(), line, inner.height()), edge);
}

// At the foot of a place.
void rule(QPainter &painter, const QRectF &place, unsigned color)
{
    const double line = fine(painter);
    painter.fillRect(QRectF(place.x(), place.bottom() - line, place.width(), line), QColor(color));
}

// What can be typed or pressed has a blue edge, twice as thick, while it has the focus.
void control(QPainter &painter, const QStyleOption &option, const QColor &fill, bool leads = false)
{
    const bool enabled = option.state & QStyle::State_Enabled;
    const bool focus = enabled && option.state & QStyle::State_HasFocus;
    const QColor edge(!enabled ? look::Rule : focus || leads ? look::Accent : look::Edge);
    const QRectF place = option.rect;
    const double line = fine(painter);
    box(painter, place, fill, edge);
    if (focus)
        box(painter, place.adjusted(line, line, -line, -line), fill, edge);
}

void button(QPainter &painter, const QStyleOption &option)
{
    const auto *push = qstyleoption_cast<const QStyleOptionButton *>(&option);
    const bool enter = push && push->features & QStyleOptionButton::DefaultButton;
    control(painter, option,
            QColor(!(option.state & QStyle::State_Enabled)  ? unusableFill
                   : option.state & QStyle::State_Sunken    ? look::Chosen
                   : option.state & QStyle::State_MouseOver ? pointedFill
                                                            : buttonFill),
            enter);
}

// A tick or an option, with its mark if it is on. A tick that is neither has a dash.
void choice(QPainter &painter, const QStyleOption &option, bool round)
{
    const bool enabled = option.state & QStyle::State_Enabled;
    const bool on = option.state & QStyle::State_On;
    const bool marked = on || option.state & QStyle::State_NoChange;
    const QColor strong(enabled ? look::Accent : look::Unusable);
    const QColor weak(enabled ? look::Edge : look::Rule);
    const QColor fill = enabled ? QColor(Qt::white) : QColor(unusableFill);
    if (!round)
        box(painter, option.rect, marked ? strong : fill, marked ? strong : weak);

    const double size = option.rect.width();
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(option.rect.topLeft());
    if (round) {
        painter.setPen(on ? strong : weak);
        painter.setBrush(fill);
        painter.drawEllipse(QRectF(0.5, 0.5, size - 1, size - 1));
        painter.setPen(Qt::NoPen);
        painter.setBrush(strong);
        if (on)
            painter.drawEllipse(QPointF(size / 2, size / 2), size * 0.23, size * 0.23);
    } else if (marked) {
        painter.setPen(QPen(Qt::white, size / 7, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        if (on)
            painter.drawPolyline(QPolygonF({QPointF(0.24, 0.52) * size, QPointF(0.43, 0.71) * size,
                                            QPointF(0.77, 0.31) * size}));
        else
            painter.drawLine(QPointF(0.27, 0.5) * size, QPointF(0.73, 0.5) * size);
    }
    painter.restore();
}

// What is not drawn here looks as in Qt's "Fusion".
class Style : public QProxyStyle {
public:
    Style() : QProxyStyle(QStringLiteral("Fusion")) {}

    QPalette standardPalette() const override { return ownPalette(); }

    int pixelMetric(PixelMetric metric, const QStyleOption *option,
                    const QWidget *widget) const override
    {
        switch (metric) {
        case PM_LayoutLeftMargin:
        case PM_LayoutTopMargin:
        case PM_LayoutRightMargin:
        case PM_LayoutBottomMargin:
        case PM_LayoutHorizontalSpacing:
        case PM_LayoutVerticalSpacing:
            return look::units(2);
        case PM_FocusFrameHMargin: // in the cells of lists
            return look::units(1.5);
        case PM_HeaderMargin:
            return look::units(1.5) + 1;
        case PM_IndicatorWidth:
        case PM_IndicatorHeight:
        case PM_ExclusiveIndicatorWidth:
        case PM_ExclusiveIndicatorHeight:
            return look::units(4);
        case PM_SmallIconSize:
        case PM_ButtonIconSize:
        case PM_ListViewIconSize:
            return look::units(4.5);
        case PM_ScrollBarExtent:
            return look::units(3);
        default:
            return QProxyStyle::pixelMetric(metric, option, widget);
        }
    }

    int styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                  QStyleHintReturn *data) const override
    {
        // The buttons of Qt's own dialogs look as ours.
        return hint == SH_DialogButtonBox_ButtonsHaveIcons
                   ? 0
                   : QProxyStyle::styleHint(hint, option, widget, data);
    }

    QSize sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &size,
                           const QWidget *widget) const override
    {
        QSize result = QProxyStyle::sizeFromContents(type, option, size, widget);
        // Fields and buttons of a line are equally high.
        if (type == CT_LineEdit || type == CT_PushButton || type == CT_ComboBox)
            result.setHeight(std::max(size.height() + 2, look::units(6)));
        return result;
    }

    void drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                       const QWidget *widget) const override
    {
        const QRect &place = option->rect;
        switch (element) {
        case PE_PanelLineEdit:
        case PE_FrameLineEdit:
            // White is for typing.
            control(*painter, *option,
                    option->state & State_Enabled && option->state & State_ReadOnly
                        ? QColor(unusableFill)
                        : option->palette.color(QPalette::Base));
            break;
        case PE_Frame:
            // A list may have no row that shows where the keyboard is.
            box(*painter, place, option->palette.color(QPalette::Base),
                QColor(option->state & State_HasFocus ? look::Accent : look::Rule));
            break;
        case PE_PanelButtonCommand:
            button(*painter, *option);
            break;
        case PE_IndicatorCheckBox:
        case PE_IndicatorRadioButton:
            choice(*painter, *option, element == PE_IndicatorRadioButton);
            break;
        case PE_FrameFocusRect:
            if (widget)
                box(*painter, place, Qt::transparent, QColor(look::Accent).lighter(170));
            else // the row of a list
                painter->fillRect(place.x(), place.y(), look::units(0.75), place.height(),
                                  QColor(look::Accent));
            break;
        case PE_PanelItemViewRow:
        case PE_PanelItemViewItem:
            if (option->state & State_Selected)
                painter->fillRect(place, QColor(look::Chosen));
            if (element == PE_PanelItemViewRow)
                rule(*painter, place, look::Ground);
            break;
        default:
            QProxyStyle::drawPrimitive(element, option, painter, widget);
        }
    }

    void drawControl(ControlElement element, const QStyleOption *option, QPainter *painter,
                     const QWidget *widget) const override
    {
        const QRect &place = option->rect;
        const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
        if (element == CE_HeaderSection) {
            painter->fillRect(place, option->palette.color(QPalette::Base));
            rule(*painter, place, look::Edge);
        } else if (const auto *header = qstyleoption_cast<const QStyleOptionHeader *>(option);
                   element == CE_HeaderLabel && header) {
            // A heading at the right would lose its beginning.
            QStyleOptionHeader shown = *header;
            shown.text =
                header->fontMetrics.elidedText(header->text, Qt::ElideRight, place.width());
            QProxyStyle::drawControl(element, &shown, painter, widget);
        } else if (element == CE_ProgressBarGroove) {
            box(*painter, place, option->palette.color(QPalette::Base), QColor(look::Edge));
        } else if (element == CE_ProgressBarContents) {
            const auto &bar = *qstyleoption_cast<const QStyleOptionProgressBar *>(option);
            const int done = bar.progress - bar.minimum;
            QRectF filled = QRectF(place).adjusted(1, 1, -1, -1);
            filled.setWidth(filled.width() * done / std::max(1, bar.maximum - bar.minimum));
            painter->fillRect(filled, QColor(look::Chosen));
        } else if (element == CE_ShapedFrame && frame->frameShape == bandShape) {
            painter->fillRect(place, option->palette.color(QPalette::Base));
            rule(*painter, place, look::Rule);
        } else if (element == CE_ShapedFrame && frame->frameShape == QFrame::HLine) {
            rule(*painter, place.adjusted(0, 0, 0, -place.height() / 2), look::Rule);
        } else {
            QProxyStyle::drawControl(element, option, painter, widget);
        }
    }

    // Scroll bars have no arrows: the whole length is for the slider.
    QRect subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl part,
                         const QWidget *widget) const override
    {
        if (control != CC_ScrollBar)
            return QProxyStyle::subControlRect(control, option, part, widget);
        const auto &bar = *qstyleoption_cast<const QStyleOptionSlider *>(option);
        const bool flat = bar.orientation == Qt::Horizontal;
        const int length = flat ? bar.rect.width() : bar.rect.height();
        const int all = std::max(1, bar.maximum - bar.minimum + bar.pageStep);
        const int slider =
            std::min(length, std::max(look::units(8), static_cast<int>(static_cast<qint64>(length) *
                                                                       bar.pageStep / all)));
        const int start = sliderPositionFromValue(bar.minimum, bar.maximum, bar.sliderPosition,
                                                  length - slider, bar.upsideDown);
        const auto piece = [&](int from, int to) {
            return flat ? QRect(from, 0, to - from, bar.rect.height())
                        : QRect(0, from, bar.rect.width(), to - from);
        };
        return part == SC_ScrollBarGroove    ? bar.rect
               : part == SC_ScrollBarSlider  ? piece(start, start + slider)
               : part == SC_ScrollBarSubPage ? piece(0, start)
               : part == SC_ScrollBarAddPage ? piece(start + slider, length)
                                             : QRect();
    }

    void drawComplexControl(ComplexControl control, const QStyleOptionComplex *option,
                            QPainter *painter, const QWidget *widget) const override
    {
        if (control != CC_ScrollBar) {
            QProxyStyle::drawComplexControl(control, option, painter, widget);
            return;
        }
        painter->fillRect(option->rect, QColor(look::Ground));
        const int air = look::units(0.6);
        const QColor fill(option->activeSubControls & SC_ScrollBarSlider ? look::Quiet
                                                                         : look::Edge);
        box(*painter,
            subControlRect(control, option, SC_ScrollBarSlider, widget)
                .adjusted(air, air, -air, -air),
            fill, fill);
    }
};

} // namespace

int look::units(double count)
{
    static const double unit = QFontMetricsF(QApplication::font()).height() / 4;
    return static_cast<int>(std::lround(count * unit));
}

void look::apply()
{
    QApplication::setStyle(new Style);
    QApplication::setPalette(ownPalette());
}

} // namespace windows
