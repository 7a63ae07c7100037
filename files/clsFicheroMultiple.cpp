#include "files/clsFicheroMultiple.h"

#include "files/braces.h"
#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/files.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace files {
namespace {

constexpr int lengthDigits = 9;
constexpr int headSize = lengthDigits + 1; // and a blank
constexpr int smallestContainer = headSize + 3;

// A size or length as a container states it; what the file cannot hold is refused.
qint64 checkedSize(const QString &text, qint64 room)
{
    const double size = core::leadingNumber(text);
    if (size < 0 || size > static_cast<double>(room))
        throw core::Error(core::Error::InvalidCall, "El contenedor está dañado.");
    return core::toInt64(size);
}

} // namespace

bool clsFicheroMultiple::booAbrir(const QString &fichero)
{
    Cerrar();
    core::Steps steps("Abrir");
    steps.run([&] {
        strNombre_ = fichero;
        if (!booCargarIndice())
            steps.fail();
    });
    if (!steps.ok())
        Cerrar();
    return steps.ok();
}

bool clsFicheroMultiple::booCrear(const QString &fichero)
{
    core::Steps steps("Crear");
    steps.run([&] { core::ByteFile(fichero, core::ByteFile::Mode::Replace).commit(); });
    return steps.ok() && booAbrir(fichero);
}

void clsFicheroMultiple::Cerrar()
{
    strNombre_.clear();
    colFicheros_.clear();
}

bool clsFicheroMultiple::booAgregarFichero(const QString &fichero, const QString &descripcion)
{
    core::Steps steps("Agregar Archivo: '" + fichero + "'.");
    steps.run([&] {
        const core::ByteFile source(core::trimmed(fichero));
        const qint64 size = source.length();
        const QByteArray entry = core::toAnsi(
            strComponerLlaves({QString::number(size), core::fileName(source.path()), descripcion}) +
            "\r\n");

        core::ByteFile container(strNombre_, core::ByteFile::Mode::Change);
        const qint64 before = container.length();
        try {
            container.append(QByteArray::number(entry.size()).rightJustified(lengthDigits, '0') +
                             ' ' + entry);
            container.append(source, 0, size);
        } catch (...) {
            container.cut(before);
            throw;
        }
    });
    return steps.ok() && booCargarIndice();
}

bool clsFicheroMultiple::booExtraerFichero(int fichero, QString &ruta, const QString &nuevoNombre)
{
    core::Steps steps(QString{});
    steps.run([&] {
        ruta = core::trimmed(ruta);
        if (ruta.isEmpty())
            ruta = core::folderName(strNombre_);
        if (fichero < 0 || fichero > lngItemNumero())
            throw core::Error::keyNotFound(QString::number(fichero));
        const int first = fichero == 0 ? 1 : fichero;
        const int last = fichero == 0 ? lngItemNumero() : fichero;
        for (int i = first; i <= last; ++i) {
            const bool renamed = fichero != 0 && !nuevoNombre.isEmpty();
            const QString name = renamed ? nuevoNombre : core::fileName(strItemNombre(i));
            if (name.isEmpty() || name == "." || name == "..")
                throw core::Error(core::Error::InvalidCall, "El nombre del fichero no es válido.");
            extraer(item(i), core::joinPath(ruta, name));
        }
    });
    return steps.ok();
}

void clsFicheroMultiple::extraer(const Entry &entry, const QString &destino) const
{
    if (core::sameFile(destino, strNombre_))
        throw core::Error(core::Error::InvalidCall,
                          "No se puede escribir sobre el propio contenedor.");
    const core::ByteFile container(strNombre_);
    core::ByteFile target(destino, core::ByteFile::Mode::Replace);
    target.append(container, entry.posicion - 1, entry.tamaño);
    target.commit();
}

clsFicheroMultiple::Entry clsFicheroMultiple::item(int fichero) const
{
    const bool exists = fichero >= 1 && fichero <= lngItemNumero();
    return exists ? colFicheros_[static_cast<std::size_t>(fichero - 1)] : Entry();
}

bool clsFicheroMultiple::booCargarIndice()
{
    colFicheros_.clear();
    core::Steps steps("Cargar");
    steps.run([&] {
        const core::ByteFile container(strNombre_);
        const qint64 end = container.length();
        if (end > 0 && end < smallestContainer)
            return steps.fail();
        for (qint64 at = 0; at < end;) {
            const QString head =
                core::fromAnsi(container.read(at, qMin<qint64>(headSize, end - at)));
            at += head.size();
            const qint64 length = checkedSize(head, end - at);
            const QStringList values =
                descomponerLlaves(core::fromAnsi(container.read(at, length)));
            at += length;
            const qint64 size = checkedSize(values.value(0), end - at);
            if (values.size() < 3)
                throw core::Error(core::Error::InvalidCall, "El contenedor está dañado.");
            colFicheros_.push_back({values[1], values[2], size, at + 1});
            at += size;
        }
    });
    return steps.ok();
}

} // namespace files
