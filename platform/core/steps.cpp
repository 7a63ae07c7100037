#include "platform/core/steps.h"

#include "platform/core/notices.h"

#include <new>

namespace core {

void Steps::caught() noexcept
{
    ok_ = false;
    try {
        try {
            throw;
        } catch (const Error &error) {
            error_ = error;
        } catch (const std::bad_alloc &) {
            error_ = Error(7, inLanguage("No hay memoria suficiente", "Ez dago memoria nahikorik"));
        } catch (const std::exception &error) {
            error_ = Error(0, QString::fromUtf8(error.what()));
        } catch (...) {
            error_ = Error(0);
        }
        if (box_ == Box::Description)
            notices().inform(title_, error_->description());
        else if (box_ == Box::Numbered)
            notices().show({title_,
                            QString("[%1]:%2").arg(error_->number()).arg(error_->description()),
                            Icon::Warning});
    } catch (...) {
        // The box itself failed: the routine is marked, there is nobody left to tell.
    }
}

} // namespace core
