#include "platform/core/codepage.h"
#include "platform/core/error.h"
#include "printing/helpers/compression.h"

#include <gtest/gtest.h>
#include <random>

using namespace helpers;

TEST(Compression, ReadsAndWritesThePublishedFormat)
{
    EXPECT_EQ(expand(QByteArray::fromHex("00048224258F807F")), "AIAIAIAIAIAIA");
    const QByteArray year = core::toAnsi("AÑO 2003");
    EXPECT_EQ(expand(QByteArray::fromHex("010662C0C5F538B8B8D801FF")), year);
    EXPECT_EQ(compress(year).toHex(), "010662c0c5f538b8b8d801ff");
    EXPECT_EQ(compress("AIAIAIAIAIAIA", 1024, Literals::Plain).toHex(), "00048224258f807f");
}

TEST(Compression, GivesEveryDataBack)
{
    std::mt19937 random(7);
    QByteArray text;
    for (int i = 0; i < 3000; ++i)
        text += "K_" + QByteArray::number(static_cast<int>(random() % 400)) + "=0000;";
    QByteArray noise;
    for (int i = 0; i < 20000; ++i)
        noise += static_cast<char>(random());
    for (const QByteArray &data :
         {QByteArray(), QByteArray("a"), QByteArray(100000, 'x'), text, noise, text + noise + text})
        for (const int dictionary : {1024, 2048, 4096})
            for (const auto literals : {Literals::Plain, Literals::Coded})
                EXPECT_EQ(expand(compress(data, dictionary, literals)), data);
    EXPECT_LT(compress(text).size(), text.size() / 3);
}

TEST(Compression, RefusesDamagedData)
{
    const QByteArray good = compress("Impuesto sobre Sociedades");
    for (qsizetype length = 0; length < good.size(); ++length)
        EXPECT_THROW(expand(good.first(length)), core::Error) << length;
    // There is no checksum: altered data may give others, but they end.
    for (qsizetype at = 0; at < good.size(); ++at)
        for (int bit = 0; bit < 8; ++bit) {
            QByteArray altered = good;
            altered[at] = static_cast<char>(altered[at] ^ (1 << bit));
            try {
                EXPECT_LT(expand(altered).size(), 518 * good.size());
            } catch (const core::Error &) {
            }
        }
    EXPECT_THROW(expand(QByteArray::fromHex("0204FF")), core::Error);
    EXPECT_THROW(expand(QByteArray::fromHex("0007FF")), core::Error);
    EXPECT_THROW(expand(QByteArray::fromHex("0004FFFFFFFF")), core::Error);
}
