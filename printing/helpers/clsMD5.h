#pragma once

#include "platform/core/error.h"

#include <QByteArray>
#include <QString>

#include <array>
#include <optional>

namespace helpers {

// MD5 digests as 32 capital hexadecimal digits, of texts and files. For a file a key can be put in
// front of its bytes and a mark at its end be left out; the seal of a file is made of these two.
class clsMD5 {
public:
    clsMD5() { MD5Init(); }

    // A mark has 3 to 64 bytes; 0 stands for none. Whether the digest means anything tells
    // booProcesoOK.
    QString DigestFileToHexStr(const QString &FileName, int p_lngLongitudMarca = 0,
                               const std::optional<QString> &p_strClave = {});
    QString DigestStrToHexStr(const QString &SourceString);

    // The text of the last mark, without its first letter and its line end.
    QString strMarcaFichero() const { return strMarcaFichero_; }
    bool booProcesoOK() const { return !error_; }
    // 0, or a positive number.
    int intError() const { return error_ ? error_->number() : 0; }
    QString strError() const { return error_ ? error_->description() : QString(); }

    void MD5Init();
    void MD5Update(QByteArrayView InputBuffer);
    void MD5Final();
    // Rotates a word to the left by the bits modulo 32, and leaves both in their places.
    static qint32 LongLeftRotate(qint32 &value, qint32 &bits);
    // The state; after MD5Final this is the digest.
    QString GetValues() const;
    QString RegisterA() const { return registro(0); }
    QString RegisterB() const { return registro(1); }
    QString RegisterC() const { return registro(2); }
    QString RegisterD() const { return registro(3); }

private:
    QString registro(std::size_t word) const
    {
        return QString::number(static_cast<qint32>(state_[word]));
    }
    void transform(const char *block);

    std::array<quint32, 4> state_;
    quint64 length_ = 0;
    QByteArray pending_;
    QString strMarcaFichero_;
    std::optional<core::Error> error_;
};

} // namespace helpers
