#include "platform/windows/application.h"
#include "platform/windows/inside.h"
#include "platform/windows/mainwindow.h"
#include "platform/windows/pointer.h"
#include "platform/windows/progress.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

#include <QAbstractButton>
#include <QCoreApplication>
#include <QDialog>
#include <QMenu>
#include <QScrollBar>
#include <QTimer>

using namespace windows;

namespace {

// Tells in one text what happened.
class Story {
public:
    void operator()(const QString &event) { events_.append(event); }
    QString read() { return std::exchange(events_, {}).join(", "); }

private:
    QStringList events_;
};

// A page with two fields, a tick, two options and two buttons.
class Page : public Form {
public:
    explicit Page(Story &story, const QString &name = "PAGE", Kind kind = Kind::Inner)
        : Form(name, kind), story_(story)
    {
    }

    std::function<void()> accept;
    std::function<void()> loading;
    std::function<bool()> asking;
    EstadoPantalla atEnd = espCancelado;

protected:
    void load() override
    {
        if (loading)
            loading();
        for (int index = 0; index < 2; ++index)
            watch(area().add<TextBox>("edText", index));
        auto &tick = area().add<CheckBox>("chk");
        tick.caption("&Tick");
        tick.onClick = [&](By by) { story_(by == By::User ? "tick by user" : "tick by program"); };
        for (int index = 0; index < 2; ++index) {
            auto &option = area().add<OptionButton>("opt", index);
            option.onClick = [&, index](By by) {
                story_(
                    QString("option %1 by %2").arg(index).arg(by == By::User ? "user" : "program"));
            };
        }
        auto &ok = area().add<Button>("cmd", 0);
        ok.caption("&Aceptar");
        ok.onClick = [&] {
            story_("click");
            accept ? accept() : close(espAceptado);
        };
        watch(ok);
        auto &cancel = area().add<Button>("cmd", 1);
        cancel.caption("&Cancelar");
        cancel.onClick = [&] { close(espCancelado); };
        cancel.answersEscape();
    }
    EstadoPantalla stateAtEnd() const override { return atEnd; }
    bool mayEnd() override { return !asking || asking(); }

private:
    void watch(Control &control)
    {
        const QString name = control.name() + QString::number(control.index());
        control.onGotFocus = [=, this] { story_("got " + name); };
        control.onValidate = [=, this] { story_("validate " + name); };
        control.onLostFocus = [=, this] { story_("lost " + name); };
    }

    Story &story_;
};

class FormTest : public support::Test {
protected:
    Story story;
    support::User user;
};

} // namespace

TEST_F(FormTest, LeavingAFieldValidatesItBeforeAnythingElse)
{
    struct {
        const char *way;
        std::function<void()> move;
        const char *events;
    } cases[] = {
        {"Tab", [&] { user.press("Tab"); }, "validate edText0, lost edText0, got edText1"},
        {"mouse", [&] { user.click("edText(1)"); }, "validate edText0, lost edText0, got edText1"},
        {"button", [&] { user.click("cmd(0)"); },
         "validate edText0, lost edText0, got cmd0, click"},
        {"access key", [&] { user.press("Alt+A"); },
         "validate edText0, lost edText0, got cmd0, click"},
        {"access key of a tick", [&] { user.press("Alt+T"); },
         "validate edText0, lost edText0, tick by user"},
    };
    for (const auto &way : cases) {
        SCOPED_TRACE(way.way);
        Page page(story);
        page.show();
        user.type("edText(0)", "12");
        EXPECT_EQ(story.read(), "got edText0");
        way.move();
        EXPECT_EQ(story.read(), way.events);
        EXPECT_EQ(page.control("edText").value(), "12");
    }
}

// Beneath the dialog it would take no input, and nobody could end it.
TEST_F(FormTest, APageThatADialogOpensStandsBeforeIt)
{
    MainWindow main("MAIN");
    main.show();
    Page dialog(story, "DIALOG", Form::Kind::Dialog);
    dialog.accept = [&] {
        Page page(story);
        user.when("PAGE", [&] { user.click("cmd(0)"); });
        page.show();
        dialog.close(page.wait());
    };
    user.when("DIALOG", [&] { user.click("cmd(0)"); });
    dialog.show();
    EXPECT_EQ(dialog.wait(), espAceptado);
    EXPECT_EQ(user.form().name(), "MAIN");
}

// Layouts that ask for one another without end would keep the processor busy.
TEST_F(FormTest, AWindowComesToRest)
{
    class Layouts : public QObject {
    public:
        int count = 0;

    private:
        bool eventFilter(QObject *, QEvent *event) override
        {
            count += event->type() == QEvent::LayoutRequest;
            return false;
        }
    } layouts;
    MainWindow main("MAIN");
    main.show();
    Page page(story);
    page.show();
    Page dialog(story, "DIALOG", Form::Kind::Dialog);
    dialog.show();
    for (int round = 1; round <= 20; ++round) {
        if (round == 11)
            qApp->installEventFilter(&layouts);
        QCoreApplication::processEvents();
    }
    EXPECT_EQ(layouts.count, 0);
}

TEST_F(FormTest, ChangesByTheProgramAreToldApart)
{
    Page page(story);
    page.show();
    user.click("chk");
    page.control<CheckBox>("chk").ticked(false);
    user.click("opt(1)");
    page.control<OptionButton>("opt", 1).chosen(false);
    EXPECT_FALSE(page.control<OptionButton>("opt", 0).chosen());
    EXPECT_FALSE(page.control<OptionButton>("opt", 1).chosen());
    EXPECT_EQ(story.read(),
              "got edText0, validate edText0, lost edText0, tick by user, tick by program, "
              "option 1 by user, option 1 by program");
}

TEST_F(FormTest, ControlsAreFoundInAnyLetterCase)
{
    Page page(story);
    page.show();
    EXPECT_EQ(&page.control("EDTEXT", 1), page.controls()[1]);
    try {
        page.control("edText", 7);
        FAIL();
    } catch (const core::Error &error) {
        EXPECT_TRUE(error.description().contains("EDTEXT(7)")) << error.what();
    }
}

TEST_F(FormTest, EveryWayOutEndsTheWait)
{
    struct {
        const char *way;
        std::function<void()> leave;
        EstadoPantalla state;
    } cases[] = {
        {"accept", [&] { user.click("cmd(0)"); }, espAceptado},
        {"escape", [&] { user.press("Escape"); }, espCancelado},
        {"close box", [&] { user.closeWindow(); }, espCancelado},
        {"end of the program", [&] { endWaits({}); }, espCancelado},
    };
    for (const auto &way : cases) {
        SCOPED_TRACE(way.way);
        Page page(story);
        page.show();
        user.when("SUB", way.leave);
        EstadoPantalla state = espSinCargar;
        page.control<Button>("cmd").onClick = [&] {
            Page sub(story, "SUB");
            sub.show();
            state = sub.wait();
        };
        user.click("cmd(0)");
        EXPECT_EQ(state, way.state);
    }
}

TEST_F(FormTest, AFormThatFailsToLoadIsClosed)
{
    Page page(story);
    page.loading = [] { throw core::Error(core::Error::InvalidCall); };
    EXPECT_THROW(page.show(), core::Error);
    EXPECT_EQ(page.wait(), espCancelado);
}

TEST_F(FormTest, ErrorsOfHandlersAreShown)
{
    Page page(story);
    page.caption("Balance");
    page.accept = [] { throw core::Error(core::Error::InvalidCall, "no hay fila"); };
    page.show();
    user.click("cmd(0)");
    EXPECT_EQ(machine.notices.last().title, "Balance");
    EXPECT_EQ(machine.notices.last().text, "no hay fila");
}

// A summary, the list that it opened and the row that this one opened.
TEST_F(FormTest, EndingTheProgramEndsWaitsFromTheInsideOut)
{
    MainWindow main("MAIN", "Impuesto sobre Sociedades");
    main.show();
    const auto open = [&](const QString &name, EstadoPantalla atEnd, std::function<void()> inside) {
        Page page(story, name);
        page.atEnd = atEnd;
        page.accept = inside;
        page.show();
        const EstadoPantalla state = page.wait();
        story(name + " " + QString::number(state));
    };
    user.when("SUMMARY", [&] { user.click("cmd(0)"); });
    user.when("LIST", [&] { user.click("cmd(0)"); });
    user.when("ROW", [&] {
        story.read();
        endWaits([&] { story("end"); });
    });
    open("SUMMARY", espCancelado, [&] {
        open("LIST", espAceptado, [&] {
            open("ROW", espCancelado, {});
            Page late(story, "LATE");
            late.show();
            EXPECT_EQ(late.wait(), espCancelado);
        });
    });
    QCoreApplication::processEvents();
    EXPECT_EQ(story.read(), "ROW 6, LIST 5, SUMMARY 6, end");
}

// A question is one wait more, while the others are gone through.
TEST_F(FormTest, EachPageMayAskBeforeTheProgramEnds)
{
    MainWindow main("MAIN");
    main.show();
    int asked = 0;
    const std::function<void(int)> open = [&](int below) {
        Page page(story);
        page.accept = [&] { open(below - 1); };
        page.asking = [&] {
            Page question(story, "QUESTION");
            question.show();
            return question.wait() == espAceptado;
        };
        user.when("QUESTION", [&] {
            ++asked;
            user.click("cmd(0)");
        });
        user.when("PAGE", [&] {
            if (below > 0)
                user.click("cmd(0)");
            else
                EXPECT_TRUE(waitsMayEnd());
            user.press("Escape");
        });
        page.show();
        page.wait();
    };
    open(3);
    EXPECT_EQ(asked, 4);
}

TEST_F(FormTest, EndingTheProgramClosesWhatIsNoForm)
{
    struct {
        const char *open;
        std::function<void(Form &)> wait;
    } cases[] = {
        {"dialog of the desktop", [](Form &) { EXPECT_EQ(QDialog().exec(), QDialog::Rejected); }},
        {"the same again, after a question",
         [&](Form &) {
             Page question(story, "QUESTION", Form::Kind::Message);
             question.show();
             question.wait();
             EXPECT_EQ(QDialog().exec(), QDialog::Rejected);
         }},
        {"menu", [](Form &page) { EXPECT_FALSE(page.control<MenuEntry>("menu").popUp()); }},
        {"menu that opened just before a long work",
         [](Form &) {
             QMenu menu;
             menu.addAction("Entry");
             menu.popup({});
             endWaits({});
             const Progress progress;
             EXPECT_FALSE(menu.isVisible());
         }},
    };
    for (const auto &open : cases) {
        SCOPED_TRACE(open.open);
        Page page(story, "PAGE", Form::Kind::Dialog);
        page.loading = [&] { page.addMenu("menu").add("entry", 0, "Entry"); };
        page.accept = [&] {
            QMetaObject::invokeMethod(
                qApp, [] { endWaits({}); }, Qt::QueuedConnection);
            open.wait(page);
        };
        user.when("PAGE", [&] { user.press("Alt+A"); });
        page.show();
        EXPECT_EQ(page.wait(), espCancelado);
        QCoreApplication::processEvents();
    }
}

// The desktop logs off when it likes.
TEST_F(FormTest, AQuestionThatComesUpDuringLongWorkIsAnswered)
{
    EstadoPantalla answer = espSinCargar;
    const auto ask = [&] {
        Page question(story, "QUESTION", Form::Kind::Message);
        question.show();
        answer = question.wait();
    };
    QMetaObject::invokeMethod(qApp, ask, Qt::QueuedConnection);
    user.when("QUESTION", [&] { user.click("cmd(0)"); });
    const Progress progress;
    EXPECT_EQ(answer, espAceptado);
}

// Somebody may log off while the program waits for its turn to ask, which only the end of all loops
// ends.
TEST_F(FormTest, AProgramRunsUntilItHasClosed)
{
    MainWindow main("MAIN");
    main.show();
    QTimer::singleShot(0, [&] {
        QTimer::singleShot(0, [&] { main.close(espCancelado); });
        QCoreApplication::exit();
    });
    support::program->run();
    EXPECT_EQ(main.Estado(), espCancelado);
}

TEST_F(FormTest, AProgramThatEndsWhileItStartsDoesNotRun)
{
    {
        MainWindow main("MAIN");
        main.show();
        main.close(espCancelado);
        EXPECT_EQ(support::program->run(), 0);
    }
    QEvent loggedOff(QEvent::Quit);
    QCoreApplication::sendEvent(qApp, &loggedOff);
    QCoreApplication::processEvents();
    MainWindow main("MAIN");
    main.show();
    EXPECT_EQ(support::program->run(), 0);
}

// While the program starts there is no main window that could be closed.
TEST_F(FormTest, LoggingOffEndsAWaitWithoutAMainWindow)
{
    const auto leave = [] { QCoreApplication::exit(); };
    Page page(story, "PAGE", Form::Kind::Dialog);
    user.when("PAGE", leave);
    page.show();
    EXPECT_EQ(page.wait(), espCancelado);

    QMetaObject::invokeMethod(qApp, leave, Qt::QueuedConnection); // the next test begins afresh
    QCoreApplication::exec();
}

TEST_F(FormTest, WhoLooksAtAnotherWindowHasNotLeftTheField)
{
    MainWindow main("MAIN");
    main.show();
    Page page(story);
    page.show();
    user.type("edText(0)", "12");
    story.read();
    QWidget other;
    other.show();
    const auto turnTo = [](QWidget &window) {
        window.activateWindow();
        QCoreApplication::processEvents();
        EXPECT_TRUE(window.isActiveWindow());
    };
    turnTo(other);
    turnTo(*Inside::window(page).frame->window());
    user.keys("3");
    EXPECT_EQ(user.read("edText(0)"), "123");
    EXPECT_EQ(story.read(), "");
}

TEST_F(FormTest, TheFocusIsBackAfterAWait)
{
    MainWindow main("MAIN");
    main.show();
    Page page(story);
    page.accept = [&] {
        Page sub(story, "SUB");
        sub.show();
        sub.wait();
    };
    page.show();
    user.type("edText(1)", "x");
    user.when("SUB", [&] {
        EXPECT_EQ(user.focused(), "edText(0)");
        user.press("Escape");
    });
    user.press("Alt+A");
    EXPECT_EQ(user.focused(), "cmd(0)");
    EXPECT_EQ(main.top(), &page);
}

TEST_F(FormTest, CommandsGoOnInTheNextLineOfASmallWindow)
{
    Page page(story, "PAGE", Form::Kind::Dialog);
    page.loading = [&] {
        for (int index = 0; index < 6; ++index)
            page.footer().add<Button>("cmdPie", index).caption("Presentar la declaración");
    };
    page.show();
    QWidget &frame = *Inside::window(page).frame;
    frame.resize(400, 500);
    EXPECT_EQ(frame.width(), 400);
    int shown = 0;
    for (const auto *button : frame.findChildren<QAbstractButton *>())
        if (button->text().startsWith("Presentar")) {
            const QRect place(button->mapTo(&frame, QPoint()), button->size());
            EXPECT_TRUE(frame.rect().contains(place));
            EXPECT_GE(button->width(), button->sizeHint().width());
            ++shown;
        }
    EXPECT_EQ(shown, 6);
}

TEST_F(FormTest, ANarrowWindowGoesBackToTheCaptionsOfTheNextField)
{
    Page page(story, "PAGE", Form::Kind::Dialog);
    page.loading = [&] {
        Panel &row = page.area().grid();
        for (int index = 0; index < 6; ++index)
            row.add<Button>("cmdFila", index, {.row = 0, .column = index})
                .caption("Presentar la declaración");
    };
    page.show();
    const QScrollArea &scroll = *Inside::window(page).scroll;
    Inside::window(page).frame->resize(400, 500);
    user.press("Tab, Tab, Tab, Tab, Tab");
    EXPECT_EQ(user.focused(), "cmdFila(5)");
    EXPECT_GT(scroll.horizontalScrollBar()->value(), 0);
    user.press("Tab");
    EXPECT_EQ(user.focused(), "edText(0)");
    EXPECT_EQ(scroll.horizontalScrollBar()->value(), 0);
}

TEST_F(FormTest, ClosingTheMainWindowEndsEverything)
{
    MainWindow main("MAIN");
    main.show();
    Page list(story, "LIST"); // nobody waits for this one
    list.show();
    user.when("SUB", [&] { user.closeWindow(); });
    list.accept = [&] {
        Page sub(story, "SUB");
        sub.show();
        EXPECT_EQ(sub.wait(), espCancelado);
        EXPECT_EQ(main.Estado(), espActivo);
    };
    list.control("cmd").focus();
    user.press("Space");
    QCoreApplication::processEvents();
    EXPECT_EQ(main.Estado(), espCancelado);
    EXPECT_EQ(list.Estado(), espCancelado);
}
