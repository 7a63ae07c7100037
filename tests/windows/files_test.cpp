#include "platform/windows/files.h"
#include "tests/support/environment.h"

#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QTimer>

using Files = support::Test;

TEST_F(Files, ANameTypedWithoutItsKindGetsIt)
{
    windows::FileDialogs dialogs;
    for (const auto &[typed, saved] :
         {std::pair("carta", "carta.pdf"), {"carta.PDF", "carta.PDF"}}) {
        QTimer::singleShot(0, [typed = typed] {
            auto *dialog = qobject_cast<QFileDialog *>(QApplication::activeModalWidget());
            ASSERT_NE(dialog, nullptr);
            dialog->findChild<QLineEdit *>()->setText(typed);
            QMetaObject::invokeMethod(dialog, "accept");
        });
        EXPECT_EQ(
            dialogs.save(
                {.folder = machine.path(""), .name = "Escrito.pdf", .kinds = {{"PDF", "*.pdf"}}}),
            machine.path(saved));
    }
}
