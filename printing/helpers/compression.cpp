#include "printing/helpers/compression.h"

#include "platform/core/error.h"

#include <algorithm>
#include <array>
#include <initializer_list>
#include <vector>

namespace helpers {
namespace {

using core::Error;
using core::inLanguage;

constexpr int END = 519; // the length that ends the data
constexpr int LONGEST = 518;

// A code given out by length, then by symbol. Its bits are written from the highest on, inverted.
template<std::size_t Size>
struct PrefixCode {
    std::array<quint8, Size> bits{};
    std::array<quint16, Size> codes{};

    constexpr explicit PrefixCode(const std::array<quint8, Size> &lengths) : bits(lengths)
    {
        int next = 0;
        for (int length = 1; length <= 13; ++length, next <<= 1)
            for (std::size_t symbol = 0; symbol < Size; ++symbol)
                if (bits[symbol] == length)
                    codes[symbol] = static_cast<quint16>(next++);
    }
    // Every sequence of bits means something.
    constexpr bool complete() const
    {
        int sum = 0;
        for (const int length : bits)
            sum += 1 << (13 - length);
        return sum == 1 << 13;
    }
};

struct Run {
    int first;
    int last;
    constexpr Run(int only) : first(only), last(only) {}
    constexpr Run(int from, int to) : first(from), last(to) {}
};

constexpr std::array<quint8, 256> literalLengths()
{
    std::array<quint8, 256> lengths{};
    const auto all = [&](quint8 bits, std::initializer_list<Run> runs) {
        for (const Run &run : runs)
            for (int value = run.first; value <= run.last; ++value)
                lengths[static_cast<std::size_t>(value)] = bits;
    };
    all(4, {32});
    all(5, {69, 97, 101, 105, 108, 110, 111, {114, 117}});
    all(6, {45, 49, 65, 67, 68, 73, 76, 78, 79, {82, 84}, {98, 100}, {102, 104}, 109, 112});
    all(7, {10, 13, 40, 41, 44, 46, 48, {50, 53}, 55, 56, 61, 66, 70, 77, 80, 85, 107, 119});
    all(8, {9, 34, 39, 42, 47, 54, 57, 58, 71, 72, 87, 91, 95, 118, 120, 121});
    all(9, {43, 62, 75, 86, 88, 89, 93});
    all(10, {33, 36, 38, 113, 122});
    all(11, {0, 60, 63, 74, 81, 90, 92, 106, 123, 124});
    all(12, {{1, 8},
             11,
             12,
             {14, 25},
             {27, 31},
             35,
             37,
             59,
             64,
             94,
             96,
             {125, 127},
             {176, 223},
             225,
             229,
             233,
             238,
             {242, 244}});
    all(13, {26, {128, 175}, 224, {226, 228}, {230, 232}, {234, 237}, {239, 241}, {245, 255}});
    return lengths;
}

constexpr std::array<quint8, 64> distanceLengths()
{
    std::array<quint8, 64> lengths{};
    for (std::size_t symbol = 0; symbol < 64; ++symbol)
        lengths[symbol] = symbol == 0    ? 2
                          : symbol <= 2  ? 4
                          : symbol <= 6  ? 5
                          : symbol <= 21 ? 6
                          : symbol <= 47 ? 7
                                         : 8;
    return lengths;
}

constexpr PrefixCode<256> LITERALS{literalLengths()};
constexpr PrefixCode<64> DISTANCES{distanceLengths()};
constexpr PrefixCode<16> LENGTHS{{2, 3, 3, 3, 4, 4, 4, 5, 5, 5, 5, 6, 6, 6, 7, 7}};
static_assert(LITERALS.complete() && DISTANCES.complete() && LENGTHS.complete());

// The lengths that share a code differ in their extra bits.
constexpr std::array SHORTEST{3, 2, 4, 5, 6, 7, 8, 9, 10, 12, 16, 24, 40, 72, 136, 264};
constexpr std::array EXTRA_BITS{0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 3, 4, 5, 6, 7, 8};

// How many low bits of a distance stand behind its code.
int lowBits(int length, int dictionaryBits)
{
    return length == 2 ? 2 : dictionaryBits;
}

class BitWriter {
public:
    explicit BitWriter(QByteArray &bytes) : bytes_(bytes) {}

    void bit(int value)
    {
        if (used_ == 0)
            bytes_ += '\0';
        bytes_.back() = static_cast<char>(bytes_.back() | value << used_);
        used_ = (used_ + 1) % 8;
    }
    void number(int value, int bits)
    {
        for (int i = 0; i < bits; ++i)
            bit(value >> i & 1);
    }
    template<std::size_t Size>
    void symbol(const PrefixCode<Size> &code, std::size_t symbol)
    {
        for (int i = code.bits[symbol] - 1; i >= 0; --i)
            bit(~code.codes[symbol] >> i & 1);
    }

private:
    QByteArray &bytes_;
    int used_ = 0;
};

[[noreturn]] void refuse()
{
    throw Error(Error::FileFailure, inLanguage("Los datos comprimidos están dañados",
                                               "Datu konprimatuak hondatuta daude"));
}

class BitReader {
public:
    BitReader(QByteArrayView bytes, qsizetype from) : bytes_(bytes), at_(from * 8) {}

    int bit()
    {
        if (at_ / 8 >= bytes_.size())
            refuse();
        const int value = bytes_[at_ / 8] >> (at_ % 8) & 1;
        ++at_;
        return value;
    }
    int number(int bits)
    {
        int value = 0;
        for (int i = 0; i < bits; ++i)
            value |= bit() << i;
        return value;
    }
    template<std::size_t Size>
    int symbol(const PrefixCode<Size> &code)
    {
        // Codes of one length follow one another, so counting finds the symbol.
        int value = 0;
        int first = 0;
        for (int length = 1; length <= 13; ++length) {
            value = value << 1 | (1 - bit());
            const auto count =
                static_cast<int>(std::count(code.bits.begin(), code.bits.end(), length));
            if (value - first < count) {
                int rank = value - first;
                for (std::size_t symbol = 0; symbol < Size; ++symbol)
                    if (code.bits[symbol] == length && rank-- == 0)
                        return static_cast<int>(symbol);
            }
            first = (first + count) << 1;
        }
        refuse();
    }

private:
    QByteArrayView bytes_;
    qsizetype at_;
};

struct Match {
    int length = 0;
    int distance = 0;
};

// Finds earlier text through chains of places that begin with the same two bytes.
class Dictionary {
public:
    Dictionary(QByteArrayView data, int size)
        : data_(data), size_(size), last_(65536, -1),
          previous_(static_cast<std::size_t>(data.size()))
    {
    }

    void add(qsizetype at)
    {
        if (at + 1 >= data_.size())
            return;
        auto &last = last_[key(at)];
        previous_[static_cast<std::size_t>(at)] = last;
        last = at;
    }
    Match longest(qsizetype at) const
    {
        Match best;
        if (at + 1 >= data_.size())
            return best;
        const qsizetype most = std::min<qsizetype>(LONGEST, data_.size() - at);
        for (qsizetype from = last_[key(at)]; from >= 0 && at - from <= size_;
             from = previous_[static_cast<std::size_t>(from)]) {
            int length = 2;
            while (length < most && data_[from + length] == data_[at + length])
                ++length;
            const auto distance = static_cast<int>(at - from);
            if (length > best.length && (length > 2 || distance <= 256))
                best = {length, distance};
            if (length == most)
                break;
        }
        return best;
    }

private:
    std::size_t key(qsizetype at) const
    {
        return static_cast<std::size_t>(static_cast<quint8>(data_[at]) << 8 |
                                        static_cast<quint8>(data_[at + 1]));
    }

    QByteArrayView data_;
    int size_;
    std::vector<qsizetype> last_;
    std::vector<qsizetype> previous_;
};

void writeLength(BitWriter &out, int length)
{
    std::size_t symbol = length == 2 ? 1 : 0;
    if (length > 3)
        for (symbol = SHORTEST.size() - 1; SHORTEST[symbol] > length;)
            --symbol;
    out.bit(1);
    out.symbol(LENGTHS, symbol);
    out.number(length - SHORTEST[symbol], EXTRA_BITS[symbol]);
}

} // namespace

QByteArray compress(QByteArrayView data, int dictionary, Literals literals)
{
    const int dictionaryBits = dictionary == 1024 ? 4 : dictionary == 2048 ? 5 : 6;
    QByteArray compressed;
    compressed += static_cast<char>(literals);
    compressed += static_cast<char>(dictionaryBits);

    BitWriter out(compressed);
    Dictionary earlier(data, 64 << dictionaryBits);
    for (qsizetype at = 0; at < data.size();) {
        const Match match = earlier.longest(at);
        const int covered = std::max(match.length, 1);
        if (match.length) {
            writeLength(out, match.length);
            const int low = lowBits(match.length, dictionaryBits);
            const int distance = match.distance - 1;
            out.symbol(DISTANCES, static_cast<std::size_t>(distance >> low));
            out.number(distance, low);
        } else {
            const auto value = static_cast<quint8>(data[at]);
            out.bit(0);
            if (literals == Literals::Coded)
                out.symbol(LITERALS, value);
            else
                out.number(value, 8);
        }
        for (int i = 0; i < covered; ++i)
            earlier.add(at++);
    }
    writeLength(out, END);
    return compressed;
}

QByteArray expand(QByteArrayView compressed)
{
    if (compressed.size() < 2 || static_cast<quint8>(compressed[0]) > 1 || compressed[1] < 4 ||
        compressed[1] > 6)
        refuse();
    const bool coded = compressed[0] == 1;
    const int dictionaryBits = compressed[1];

    BitReader in(compressed, 2);
    QByteArray data;
    for (;;) {
        if (!in.bit()) {
            data += static_cast<char>(coded ? in.symbol(LITERALS) : in.number(8));
            continue;
        }
        const auto symbol = static_cast<std::size_t>(in.symbol(LENGTHS));
        const int length = SHORTEST[symbol] + in.number(EXTRA_BITS[symbol]);
        if (length == END)
            return data;
        const int low = lowBits(length, dictionaryBits);
        const int upper = in.symbol(DISTANCES);
        const int distance = (upper << low | in.number(low)) + 1;
        if (distance > data.size())
            refuse();
        for (int i = 0; i < length; ++i) // a copy may overlap what it writes
            data += data[data.size() - distance];
    }
}

} // namespace helpers
