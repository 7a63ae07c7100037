#include "printing/helpers/mostrarFallo.h"

#include "platform/core/bytefile.h"
#include "platform/core/notices.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"

namespace helpers {

void mostrarFallo(QStringList frases, const QString &texto, const QString &titulo)
{
    frases.removeDuplicates();
    const QString todas = frases.join("\n\n");
    const bool abierto = core::Steps::silent().met([&] {
        core::ByteFile fichero(texto, core::ByteFile::Mode::Replace);
        fichero.append(todas.toUtf8() + '\n'); // as editors expect it
        fichero.commit();
        return core::openDocument(texto) == core::Opened::Yes;
    });
    if (!abierto)
        core::notices().inform(titulo, todas);
}

} // namespace helpers
