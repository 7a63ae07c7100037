#include "printing/helpers/clsMD5.h"

#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/steps.h"

#include <QtEndian>

#include <algorithm>
#include <bit>
#include <cmath>

namespace helpers {
namespace {

using core::Error;

constexpr qsizetype BLOCK = 64;
constexpr qint64 PIECE = 1 << 16;

// The whole part of 2^32 times the sine of 1 to 64.
std::array<quint32, 64> sines()
{
    std::array<quint32, 64> constants;
    for (std::size_t i = 0; i < 64; ++i)
        constants[i] = static_cast<quint32>(
            std::floor(4294967296.0 * std::fabs(std::sin(static_cast<double>(i + 1)))));
    return constants;
}

QByteArray keyBlock(const QString &key)
{
    QByteArray block;
    for (const QChar character : key.leftJustified(BLOCK, u' ', true))
        block += static_cast<char>(character.unicode() & 0xFF);
    return block;
}

} // namespace

void clsMD5::MD5Init()
{
    state_ = {0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
    length_ = 0;
    pending_.clear();
}

qint32 clsMD5::LongLeftRotate(qint32 &value, qint32 &bits)
{
    bits %= 32;
    value = static_cast<qint32>(std::rotl(static_cast<quint32>(value), std::max(bits, 0)));
    return value;
}

void clsMD5::transform(const char *block)
{
    static const std::array<quint32, 64> constants = sines();
    static constexpr int rotations[4][4] = {
        {7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

    auto [a, b, c, d] = state_;
    for (std::size_t i = 0; i < 64; ++i) {
        quint32 mixed = 0;
        std::size_t word = 0;
        switch (i / 16) {
        case 0:
            mixed = (b & c) | (~b & d);
            word = i;
            break;
        case 1:
            mixed = (d & b) | (~d & c);
            word = (5 * i + 1) % 16;
            break;
        case 2:
            mixed = b ^ c ^ d;
            word = (3 * i + 5) % 16;
            break;
        default:
            mixed = c ^ (b | ~d);
            word = 7 * i % 16;
        }
        const quint32 sum = a + mixed + constants[i] + qFromLittleEndian<quint32>(block + 4 * word);
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, rotations[i / 16][i % 4]);
    }
    state_ = {state_[0] + a, state_[1] + b, state_[2] + c, state_[3] + d};
}

void clsMD5::MD5Update(QByteArrayView InputBuffer)
{
    length_ += static_cast<quint64>(InputBuffer.size());
    pending_.append(InputBuffer.data(), InputBuffer.size());
    qsizetype done = 0;
    for (; pending_.size() - done >= BLOCK; done += BLOCK)
        transform(pending_.constData() + done);
    pending_.remove(0, done);
}

void clsMD5::MD5Final()
{
    char bits[8];
    qToLittleEndian(length_ * 8, bits);
    QByteArray end(1, '\x80');
    end.append((BLOCK + 55 - pending_.size()) % BLOCK, '\0');
    MD5Update(end.append(bits, 8));
}

QString clsMD5::GetValues() const
{
    QByteArray digest(16, '\0');
    for (std::size_t i = 0; i < 4; ++i)
        qToLittleEndian(state_[i], digest.data() + 4 * i);
    return QString::fromLatin1(digest.toHex()).toUpper();
}

QString clsMD5::DigestStrToHexStr(const QString &SourceString)
{
    MD5Init();
    MD5Update(core::toAnsi(SourceString));
    MD5Final();
    return GetValues();
}

QString clsMD5::DigestFileToHexStr(const QString &FileName, int p_lngLongitudMarca,
                                   const std::optional<QString> &p_strClave)
{
    strMarcaFichero_.clear();
    MD5Init();
    auto steps = core::Steps::silent();
    steps.run([&] {
        const core::ByteFile file(FileName);
        const qint64 end = file.length() - p_lngLongitudMarca;
        if (end < 0 ||
            (p_lngLongitudMarca != 0 && (p_lngLongitudMarca < 3 || p_lngLongitudMarca > BLOCK)))
            throw Error(Error::InvalidCall);
        if (p_strClave)
            MD5Update(keyBlock(*p_strClave));
        for (qint64 at = 0; at < end; at += PIECE)
            MD5Update(file.read(at, std::min(PIECE, end - at)));
        MD5Final();
        if (p_lngLongitudMarca)
            strMarcaFichero_ =
                core::fromAnsi(file.read(end, p_lngLongitudMarca)).sliced(1).chopped(2);
    });
    error_ = steps.error();
    return GetValues();
}

} // namespace helpers
