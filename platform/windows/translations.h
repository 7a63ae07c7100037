#pragma once

#include <QTranslator>

namespace windows {

// The words of Qt's own menus and dialogs, in the user's language of the moment.
class Translations : public QTranslator {
public:
    QString translate(const char *context, const char *text, const char *comment,
                      int number) const override;
    bool isEmpty() const override { return false; }
};

} // namespace windows
