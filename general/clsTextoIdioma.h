#pragma once

#include "platform/core/text.h"

#include <map>

namespace general {

// One text in several languages. The first text of a language stays.
class clsTextoIdioma {
public:
    void Add(const QString &strIdioma, const QString &strTexto)
    {
        texts_.emplace(strIdioma, core::trimmed(strTexto));
    }
    int intCount() const { return static_cast<int>(texts_.size()); }
    QString strTexto(const QString &strIdioma) const
    {
        const auto found = texts_.find(strIdioma);
        return found == texts_.end() ? QString() : found->second;
    }

private:
    std::map<QString, QString, core::TextLess> texts_;
};

} // namespace general
