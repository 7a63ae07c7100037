#include "platform/windows/controls.h"

#include "platform/core/paths.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"
#include "platform/windows/inside.h"
#include "platform/windows/look.h"
#include "platform/windows/textbox.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QFile>
#include <QLabel>
#include <QMouseEvent>
#include <QPainter>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QShortcutEvent>
#include <QStyleOptionButton>
#include <QStylePainter>
#include <QTextBrowser>
#include <QTextDocumentFragment>
#include <QTextLayout>

#include <algorithm>

namespace windows {

namespace {

// Qt presses a button a moment after its access key and leaves the focus where it was; ours takes
// the focus first, so that the field before is validated.
template<class Base>
class Pressable : public Base {
public:
    using Base::Base;

protected:
    bool event(QEvent *event) override
    {
        if (event->type() != QEvent::Shortcut)
            return Base::event(event);
        this->setFocus(Qt::ShortcutFocusReason);
        if (!static_cast<QShortcutEvent *>(event)->isAmbiguous() && this->isEnabled())
            this->click();
        return true;
    }
};

class PushButton : public Pressable<QPushButton> {
public:
    bool byBlank = true;

    QSize sizeHint() const override
    {
        return QPushButton::sizeHint() + QSize(2 * fontMetrics().averageCharWidth(), 0);
    }

protected:
    void keyPressEvent(QKeyEvent *event) override
    {
        if (byBlank || event->key() != Qt::Key_Space)
            QPushButton::keyPressEvent(event);
    }
};

// A tick or option whose text wraps instead of being cut.
template<class Base>
class Choice : public Pressable<Base> {
public:
    Choice()
    {
        QSizePolicy policy(QSizePolicy::Preferred, QSizePolicy::Minimum);
        policy.setHeightForWidth(true);
        this->setSizePolicy(policy);
    }

    QSize sizeHint() const override { return sizeOf(70); }
    QSize minimumSizeHint() const override { return sizeOf(12); }
    int heightForWidth(int width) const override
    {
        return std::max(lineHeight(), textRect(width).bottom() + 2);
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QStylePainter painter(this);
        QStyleOptionButton option;
        this->initStyleOption(&option);
        option.text.clear();
        option.state.setFlag(QStyle::State_HasFocus, false);
        option.rect = {0, 0, textLeft(), lineHeight()};
        painter.drawControl(
            std::is_same_v<Base, QCheckBox> ? QStyle::CE_CheckBox : QStyle::CE_RadioButton, option);
        const QRect text = textRect(this->width());
        // A text that just fits would wrap, for want of a part of a pixel.
        painter.drawItemText(text.adjusted(0, 0, 2, 0), flags, this->palette(), this->isEnabled(),
                             this->text(), QPalette::WindowText);
        if (this->hasFocus()) {
            QStyleOptionFocusRect focus;
            focus.initFrom(this);
            focus.rect = text.adjusted(-2, 0, 2, 0);
            painter.drawPrimitive(QStyle::PE_FrameFocusRect, focus);
        }
    }
    bool hitButton(const QPoint &place) const override
    {
        return QRect(0, 0, textLeft(), lineHeight())
            .united(textRect(this->width()))
            .contains(place);
    }

private:
    static constexpr int flags = Qt::TextWordWrap | Qt::TextShowMnemonic | Qt::AlignLeft;

    // With so many characters of the text in its first line.
    QSize sizeOf(int characters) const
    {
        const QFontMetrics font = this->fontMetrics();
        const int text = font.size(Qt::TextShowMnemonic, this->text()).width();
        return {textLeft() + std::min(text, characters * font.averageCharWidth()) + 8,
                lineHeight()};
    }
    int textLeft() const
    {
        return this->style()->pixelMetric(QStyle::PM_IndicatorWidth, nullptr, this) + 8;
    }
    int lineHeight() const
    {
        return look::units(6); // as high as a field
    }
    QRect textRect(int width) const
    {
        const QRect room(textLeft(), 0, width - textLeft() - 3, 10000);
        const QRect text = this->fontMetrics().boundingRect(room, flags, this->text());
        return text.translated(0, std::max(0, (lineHeight() - this->fontMetrics().height()) / 2));
    }
};

// A user clears a grey tick, but never makes one.
class Tick : public Choice<QCheckBox> {
protected:
    void nextCheckState() override
    {
        setCheckState(checkState() == Qt::Checked ? Qt::Unchecked : Qt::Checked);
    }
};

// The arrow keys choose, also where nothing is chosen yet.
class Option : public Choice<QRadioButton> {
protected:
    void keyPressEvent(QKeyEvent *event) override
    {
        Choice::keyPressEvent(event);
        auto *reached = dynamic_cast<Option *>(QApplication::focusWidget());
        if (reached && reached != this && reached->group() == group() && !reached->isChecked())
            reached->click();
    }
};

// Text that a click works on like a link.
class Text : public QLabel {
public:
    static constexpr QLatin1String mark{" *"};

    std::function<void()> pressed;
    int characters = 0;
    QFont measure = QApplication::font(); // of the characters; a total is no wider for being bold
    bool dotted = false;
    bool marked = false;
    int least = 0; // of its height

    QSize sizeHint() const override
    {
        if (!characters)
            return QLabel::sizeHint();
        const int width = characters * QFontMetrics(measure).averageCharWidth();
        return {width, heightForWidth(width)};
    }
    // Qt gives an empty text the width of a letter.
    QSize minimumSizeHint() const override
    {
        const QSize size = QLabel::minimumSizeHint();
        return {text().isEmpty() && pixmap().isNull() ? 0 : size.width(), size.height()};
    }
    // Of several lines it keeps some distance to those above and below.
    int heightForWidth(int width) const override
    {
        const int height = std::max(least, textHeight(width));
        return dotted && height > 1.5 * fontMetrics().height() ? height + look::units(1) : height;
    }

protected:
    void paintEvent(QPaintEvent *event) override
    {
        QLabel::paintEvent(event);
        if ((!dotted && !marked) || text().isEmpty())
            return;
        QPainter painter(this);
        QPoint end = lastLine();
        if (marked) {
            painter.setPen(QColor(look::Accent));
            painter.drawText(end, mark);
            end.rx() += fontMetrics().horizontalAdvance(mark);
        }
        if (!dotted)
            return;
        constexpr int step = 4;
        QVarLengthArray<QPoint, 128> dots;
        for (int x = width() - step; x > end.x() + step; x -= step)
            dots.append(QPoint(x, end.y() - 1));
        painter.setPen(QPen(QColor(look::Edge), 0)); // one pixel of the screen
        painter.drawPoints(dots.constData(), static_cast<int>(dots.size()));
    }
    void mouseReleaseEvent(QMouseEvent *event) override
    {
        if (pressed && event->button() == Qt::LeftButton && rect().contains(event->pos()))
            pressed();
        else
            QLabel::mouseReleaseEvent(event);
    }
    void keyPressEvent(QKeyEvent *event) override
    {
        if (pressed && (event->key() == Qt::Key_Return || event->key() == Qt::Key_Space))
            pressed();
        else
            QLabel::keyPressEvent(event);
    }

private:
    // Layouts ask for the same widths again and again, and each time the text would be laid out.
    int textHeight(int width) const
    {
        if (text() != known_.text || font() != known_.font || contentsMargins() != known_.margins)
            known_ = {text(), font(), contentsMargins(), {}};
        for (const auto &[asked, height] : known_.heights)
            if (asked == width)
                return height;
        return known_.heights.emplace_back(width, QLabel::heightForWidth(width)).second;
    }

    struct Known {
        QString text;
        QFont font;
        QMargins margins;
        std::vector<std::pair<int, int>> heights; // each behind its width
    };
    mutable Known known_;

    // Where the text ends, on its base line.
    QPoint lastLine() const
    {
        const QFontMetrics font = fontMetrics();
        const int room = contentsRect().width();
        int lines = 1;
        int end = font.size(Qt::TextShowMnemonic, text()).width();
        if (end > room) {
            QTextLayout layout(text(), this->font());
            layout.beginLayout();
            for (lines = 0;; ++lines) {
                QTextLine line = layout.createLine();
                if (!line.isValid())
                    break;
                line.setLineWidth(room);
                end = static_cast<int>(line.naturalTextWidth());
            }
            layout.endLayout();
        }
        return {end, (height() + lines * font.height()) / 2 - font.descent()};
    }
};

// The wheel scrolls the page and changes the choice only where the focus is.
class DropDown : public QComboBox {
public:
    int characters = 0;

    QSize sizeHint() const override { return sized(QComboBox::sizeHint(), characters); }
    QSize minimumSizeHint() const override
    {
        const QSize natural = QComboBox::minimumSizeHint();
        if (characters > 0)
            return sized(natural, std::min(characters, 17));
        return natural.boundedTo(sized(natural, 17)); // a printer may have a long name
    }
    // Without a choice the first entry is marked, which Return would choose.
    void showPopup() override
    {
        QComboBox::showPopup();
        if (currentIndex() < 0)
            view()->setCurrentIndex(model()->index(0, modelColumn()));
    }

protected:
    void wheelEvent(QWheelEvent *event) override
    {
        hasFocus() ? QComboBox::wheelEvent(event) : event->ignore();
    }
    // An entry that is found by its first letters is chosen too.
    void keyPressEvent(QKeyEvent *event) override
    {
        const int before = currentIndex();
        QComboBox::keyPressEvent(event);
        if (currentIndex() != before && !event->text().isEmpty() && event->text()[0].isPrint())
            Q_EMIT activated(currentIndex());
    }

private:
    static QSize sized(QSize natural, int characters)
    {
        return characters > 0 ? QSize(TextBox::widthOf(characters), natural.height()) : natural;
    }
};

template<class Type>
Type *as(QWidget *widget)
{
    return static_cast<Type *>(widget);
}

} // namespace

Label::Label(const Place &place) : Control(place, new Text)
{
    auto *label = as<Text>(widget_);
    label->setWordWrap(true);
    label->setTextFormat(Qt::PlainText);
}

QString Label::caption() const
{
    return as<Text>(widget_)->text().replace(QChar::Nbsp, u' ');
}

// The sign behind a caption, "(-)" or "(+/-)", never stands alone on a line.
void Label::caption(const QString &text)
{
    const bool sign = text.endsWith("-)");
    const qsizetype blank = sign ? text.lastIndexOf(u' ') : -1;
    as<Text>(widget_)->setText(blank < 0 ? text : QString(text).replace(blank, 1, QChar::Nbsp));
}

void Label::names(Control &field)
{
    as<Text>(widget_)->setBuddy(Inside::widget(field));
}

void Label::presses(Button &button)
{
    auto *label = as<Text>(widget_);
    label->pressed = [&button] { button.click(); };
    label->setCursor(Qt::PointingHandCursor);
}

void Label::leads(bool dotted)
{
    as<Text>(widget_)->dotted = dotted;
}

void Label::line()
{
    as<Text>(widget_)->least = windows::look::units(6);
}

void Label::obligatory(bool marked)
{
    auto *label = as<Text>(widget_);
    label->marked = marked;
    const int room = marked ? label->fontMetrics().horizontalAdvance(Text::mark) : 0;
    label->setContentsMargins(0, 0, room, 0);
}

void Label::look(Look look)
{
    QFont font = QApplication::font();
    font.setBold(look == Look::Bold || look == Look::Title);
    font.setItalic(look == Look::Italic);
    if (look == Look::Title)
        font.setPointSizeF(font.pointSizeF() * 1.25);
    if (look == Look::Small)
        font.setPointSizeF(font.pointSizeF() * 0.85);
    widget_->setFont(font);
    as<Text>(widget_)->measure = font;
    // Those side by side keep a distance.
    if (look == Look::Heading)
        widget_->setContentsMargins(0, 0, windows::look::units(1), 0);
    if (look == Look::Heading || look == Look::Small || look == Look::Italic)
        colors(windows::look::Quiet, {});
}

void Label::underlined(bool underlined)
{
    QFont font = widget_->font();
    font.setUnderline(underlined);
    widget_->setFont(font);
}

void Label::align(Align align)
{
    const QMargins room = widget_->contentsMargins();
    if (align == Align::Right)
        widget_->setContentsMargins(room.left() + room.right(), 0, 0, 0);
    as<Text>(widget_)->setAlignment(Qt::AlignVCenter |
                                    (align == Align::Left    ? Qt::AlignLeft
                                     : align == Align::Right ? Qt::AlignRight
                                                             : Qt::AlignHCenter));
}

void Label::width(int characters)
{
    as<Text>(widget_)->characters = characters;
    widget_->updateGeometry();
}

void Label::picture(const QString &name, double lines)
{
    const int size = windows::look::units(4 * lines);
    auto *label = as<Text>(widget_);
    label->setPixmap(iconNamed(name).pixmap(size, size));
    label->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

void Label::onClick(std::function<void()> handler)
{
    click_ = std::move(handler);
    auto *label = as<Text>(widget_);
    label->pressed = [this] { raise(click_); };
    label->setCursor(Qt::PointingHandCursor);
    label->setFocusPolicy(Qt::StrongFocus);
    underlined(true);
    colors(windows::look::Accent, {});
}

Button::Button(const Place &place) : Control(place, new PushButton)
{
    auto *button = as<QPushButton>(widget_);
    button->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    QObject::connect(button, &QPushButton::clicked, [this] { raise(onClick); });
}

QString Button::caption() const
{
    return as<QPushButton>(widget_)->text();
}

void Button::caption(const QString &text)
{
    as<QPushButton>(widget_)->setText(text);
}

void Button::icon(const QString &name)
{
    as<QPushButton>(widget_)->setIcon(iconNamed(name));
}

void Button::narrow()
{
    widget_->setFixedWidth(widget_->sizeHint().height() * 3 / 2);
}

void Button::answersEnter()
{
    Inside::window(form()).enter = this;
    as<QPushButton>(widget_)->setDefault(true);
}

void Button::answersEscape()
{
    Inside::window(form()).escape = this;
}

void Button::ignoreBlank()
{
    as<PushButton>(widget_)->byBlank = false;
}

void Button::click()
{
    if (!widget_->isEnabled() || !widget_->isVisible())
        return;
    widget_->setFocus(Qt::ShortcutFocusReason);
    if (widget_->isEnabled())
        as<QPushButton>(widget_)->click();
}

CheckBox::CheckBox(const Place &place) : Control(place, new Tick)
{
    QObject::connect(as<QCheckBox>(widget_), &QCheckBox::clicked,
                     [this] { raise(onClick, By::User); });
}

QString CheckBox::caption() const
{
    return as<QCheckBox>(widget_)->text();
}

void CheckBox::caption(const QString &text)
{
    as<QCheckBox>(widget_)->setText(text);
}

QString CheckBox::value() const
{
    return QString::number(state());
}

void CheckBox::value(const QString &text)
{
    const int number = text.toInt();
    state(number == Grey ? Grey : number == Off ? Off : On);
}

CheckBox::State CheckBox::state() const
{
    const Qt::CheckState state = as<QCheckBox>(widget_)->checkState();
    return state == Qt::Checked ? On : state == Qt::Unchecked ? Off : Grey;
}

void CheckBox::state(State wanted)
{
    if (wanted == state())
        return;
    as<QCheckBox>(widget_)->setCheckState(wanted == On    ? Qt::Checked
                                          : wanted == Off ? Qt::Unchecked
                                                          : Qt::PartiallyChecked);
    raise(onClick, By::Program);
}

OptionButton::OptionButton(const Place &place) : Control(place, new Option)
{
    as<QRadioButton>(widget_)->setAutoExclusive(false);
    group(name());
    QObject::connect(as<QRadioButton>(widget_), &QRadioButton::clicked,
                     [this] { raise(onClick, By::User); });
}

QString OptionButton::caption() const
{
    return as<QRadioButton>(widget_)->text();
}

void OptionButton::caption(const QString &text)
{
    as<QRadioButton>(widget_)->setText(text);
}

QString OptionButton::value() const
{
    return chosen() ? "1" : "0";
}

void OptionButton::value(const QString &text)
{
    chosen(text.toInt() != 0);
}

bool OptionButton::chosen() const
{
    return as<QRadioButton>(widget_)->isChecked();
}

void OptionButton::chosen(bool on)
{
    if (on == chosen())
        return;
    // Qt keeps one option of a group chosen unless told otherwise.
    auto *button = as<QRadioButton>(widget_);
    button->group()->setExclusive(on);
    button->setChecked(on);
    button->group()->setExclusive(true);
    raise(onClick, By::Program);
}

void OptionButton::group(const QString &name)
{
    QWidget *frame = Inside::window(form()).frame;
    const QString key = "options " + core::upper(name);
    auto *group = frame->findChild<QButtonGroup *>(key, Qt::FindDirectChildrenOnly);
    if (!group) {
        group = new QButtonGroup(frame);
        group->setObjectName(key);
    }
    group->addButton(as<QRadioButton>(widget_));
}

ComboBox::ComboBox(const Place &place) : Control(place, new DropDown)
{
    auto *box = as<QComboBox>(widget_);
    box->setFocusPolicy(Qt::StrongFocus);
    box->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    QObject::connect(box, &QComboBox::activated, [this] { raise(onChange, By::User); });
}

void ComboBox::width(int characters)
{
    as<DropDown>(widget_)->characters = characters;
    widget_->updateGeometry();
}

void ComboBox::items(const QStringList &texts)
{
    as<QComboBox>(widget_)->clear();
    as<QComboBox>(widget_)->addItems(texts);
}

void ComboBox::add(const QString &text, const QString &key)
{
    as<QComboBox>(widget_)->addItem(text, key);
}

int ComboBox::count() const
{
    return as<QComboBox>(widget_)->count();
}

QString ComboBox::text(int position) const
{
    return as<QComboBox>(widget_)->itemText(position - 1);
}

QString ComboBox::key(int position) const
{
    return as<QComboBox>(widget_)->itemData(position - 1).toString();
}

int ComboBox::selected() const
{
    return as<QComboBox>(widget_)->currentIndex() + 1;
}

void ComboBox::select(int position)
{
    if (position == selected())
        return;
    as<QComboBox>(widget_)->setCurrentIndex(position - 1);
    raise(onChange, By::Program);
}

bool ComboBox::selectKey(const QString &key)
{
    const int found = as<QComboBox>(widget_)->findData(key);
    if (found >= 0)
        select(found + 1);
    return found >= 0;
}

QString ComboBox::value() const
{
    return as<QComboBox>(widget_)->currentText();
}

void ComboBox::value(const QString &text)
{
    select(as<QComboBox>(widget_)->findText(text) + 1);
}

ProgressBar::ProgressBar(const Place &place) : Control(place, new QProgressBar)
{
    QPalette palette;
    palette.setColor(QPalette::Highlight, QColor(look::Accent).lighter(180));
    widget_->setPalette(palette);
}

int ProgressBar::progress() const
{
    return as<QProgressBar>(widget_)->value();
}

void ProgressBar::progress(int percent)
{
    as<QProgressBar>(widget_)->setValue(qBound(0, percent, 100));
}

HtmlView::HtmlView(const Place &place) : Control(place, new QTextBrowser)
{
    auto *view = as<QTextBrowser>(widget_);
    view->setOpenLinks(false);
    view->document()->setDefaultStyleSheet("h1 { font-size: large; margin-top: 0 }"
                                           "h2 { font-size: medium }"
                                           "ul, ol { margin-left: 0 }");
    view->document()->setDocumentMargin(look::units(2));
    QObject::connect(view, &QTextBrowser::anchorClicked, [this, view](const QUrl &url) {
        if (onLink)
            raise(onLink, url.toString());
        else if (url.scheme().isEmpty())
            view->scrollToAnchor(url.fragment());
        else
            openAssociated(url.toString());
    });
}

void HtmlView::html(const QString &text)
{
    as<QTextBrowser>(widget_)->setHtml(text);
}

bool HtmlView::open(const QString &file)
{
    const QString path = core::nativePath(file);
    if (!QFile::exists(path))
        return false;
    as<QTextBrowser>(widget_)->setSource(QUrl::fromLocalFile(path), QTextDocument::HtmlResource);
    return true;
}

QString HtmlView::html() const
{
    return as<QTextBrowser>(widget_)->toHtml();
}

QString HtmlView::selectedHtml() const
{
    return as<QTextBrowser>(widget_)->textCursor().selection().toHtml();
}

} // namespace windows
