#include "printing/helpers/clsPDF.h"

#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/barcode.h"
#include "printing/helpers/compression.h"

#include <QCryptographicHash>

namespace helpers {
namespace {

using windows::BarCodeResult;
using windows::BarCodeSymbol;

constexpr int WORDS = 928; // the most that a symbol holds

// Tells the blocks of one return from those of another: two groups of three digits below 900.
QString identification(const QByteArray &data)
{
    const QByteArray digest = QCryptographicHash::hash(data, QCryptographicHash::Md5);
    const auto group = [&](int at) {
        const int number =
            static_cast<quint8>(digest[at]) << 8 | static_cast<quint8>(digest[at + 1]);
        return QString::number(number % 900).rightJustified(3, u'0');
    };
    return group(0) + group(2);
}

// The data as the parts of a bar code with that many symbols.
std::vector<BarCodeSymbol> divided(const QByteArray &data, int count, int rows)
{
    std::vector<BarCodeSymbol> symbols;
    for (int i = 0; i < count; ++i) {
        const qsizetype from = data.size() * i / count;
        const qsizetype to = data.size() * (i + 1) / count;
        symbols.push_back({.data = data.sliced(from, to - from),
                           .rows = rows,
                           .columns = rows > 0 ? WORDS / rows : 0,
                           .index = i + 1,
                           .count = count,
                           .identification = identification(data)});
    }
    return symbols;
}

} // namespace

clsPDF::~clsPDF()
{
    Borrar();
}

void clsPDF::strNF_Origen(const QString &path)
{
    strNF_Origen_ = core::trimmed(path);
    if (strNF_Origen_.isEmpty())
        return;
    Borrar();
    booIniciado_ = true;
}

void clsPDF::Borrar()
{
    auto steps = core::Steps::silent();
    if (booBorrarBMPsCreados_)
        for (const QString &path : colBloques_)
            steps.run([&] { core::deleteFile(path); });
    colBloques_.clear();
    intContador_ = 0;
    booGenerado_ = false;
}

bool clsPDF::booGenerar()
{
    Borrar();
    if (!booIniciado_)
        return false;
    core::Steps steps("Generar PDF");
    steps.run([&] { booGenerado_ = codificar(compress(core::ByteFile(strNF_Origen_).readAll())); });
    if (!steps.ok())
        intError_ = 200;
    return booGenerado_;
}

bool clsPDF::codificar(const QByteArray &data)
{
    for (int count = 1; count <= intNum_Maximo_Bloques_; ++count) {
        const auto symbols = divided(data, count, intFormato_);
        auto result = BarCodeResult::Written;
        for (const BarCodeSymbol &symbol : symbols)
            if (result == BarCodeResult::Written)
                result = windows::writeBarCode(symbol);
        if (result == BarCodeResult::TooLong)
            continue;
        if (result == BarCodeResult::Refused) {
            intError_ = 20;
            return false;
        }
        for (const BarCodeSymbol &symbol : symbols) {
            colBloques_ += core::createTemporaryFile("KVA");
            windows::writeBarCode(symbol, colBloques_.back());
        }
        return true;
    }
    intError_ = 30;
    return false;
}

} // namespace helpers
