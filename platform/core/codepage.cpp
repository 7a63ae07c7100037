#include "platform/core/codepage.h"

#include <array>
#include <unordered_map>

namespace core {
namespace {

class CodePage {
public:
    // The characters of the codes from first on; all other codes are those of Latin-1.
    CodePage(int first, const char16_t *characters)
    {
        for (int code = 0; code < 256; ++code)
            characters_[code] = static_cast<char16_t>(code);
        for (int code = first; *characters; ++code, ++characters)
            characters_[code] = *characters;
        for (int code = 0; code < 256; ++code)
            codes_.emplace(characters_[code], static_cast<char>(code));
    }

    QByteArray encode(const QString &text) const
    {
        const QString composed = text.normalized(QString::NormalizationForm_C);
        QByteArray bytes;
        bytes.reserve(composed.size());
        for (qsizetype i = 0; i < composed.size(); ++i) {
            const QChar character = composed[i];
            if (character.isHighSurrogate() && i + 1 < composed.size() &&
                composed[i + 1].isLowSurrogate())
                ++i;
            const auto found = codes_.find(character.unicode());
            bytes += found == codes_.end() ? '?' : found->second;
        }
        return bytes;
    }

    QString decode(QByteArrayView bytes) const
    {
        QString text(bytes.size(), Qt::Uninitialized);
        for (qsizetype i = 0; i < bytes.size(); ++i)
            text[i] = QChar(characters_[static_cast<unsigned char>(bytes[i])]);
        return text;
    }

private:
    std::array<char16_t, 256> characters_;
    std::unordered_map<char16_t, char> codes_;
};

const CodePage &ansi()
{
    static const CodePage page(0x80, u"€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f"
                                     u"\u0090‘’“”•–—˜™š›œ\u009džŸ");
    return page;
}

const CodePage &oem()
{
    static const CodePage page(0x80, u"ÇüéâäàåçêëèïîìÄÅÉæÆôöòûùÿÖÜø£Ø×ƒ"
                                     u"áíóúñÑªº¿®¬½¼¡«»░▒▓│┤ÁÂÀ©╣║╗╝¢¥┐"
                                     u"└┴┬├─┼ãÃ╚╔╩╦╠═╬¤ðÐÊËÈıÍÎÏ┘┌█▄¦Ì▀"
                                     u"ÓßÔÒõÕµþÞÚÛÙýÝ¯´\u00ad±‗¾¶§÷¸°¨·¹³²■\u00a0");
    return page;
}

} // namespace

QByteArray toAnsi(const QString &text)
{
    return ansi().encode(text);
}

QString fromAnsi(QByteArrayView bytes)
{
    return ansi().decode(bytes);
}

QByteArray toOem(const QString &text)
{
    return oem().encode(text);
}

QString fromOem(QByteArrayView bytes)
{
    return oem().decode(bytes);
}

} // namespace core
