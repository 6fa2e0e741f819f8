/*
 * Reads and writes the index in three layers: an AMF3 byte array, the deflated bytes in it, and
 * the AMF3 object inside those. readAt() checks that the length in the head fills the given span
 * exactly before anything is unpacked. search() knows only the end, so it tries the places before
 * it one by one and hands those whose length fits to readAt(). Limits on packed size, unpacked
 * size, values and files bound what reading may cost.
 */
#include "books/PackageIndex.h"

#include "runtime/values/Amf3.h"
#include "runtime/values/Deflate.h"

#include <cmath>
#include <limits>

namespace books::packageIndex {
namespace {

using runtime::Value;

constexpr char ByteArrayMarker = 0x0C;
constexpr int LongestHead = 5; // the marker and up to four bytes of length
constexpr qint64 LargestIndex = 1 << 28; // more can't be told by the length
constexpr qsizetype LargestUnpacked = 32 << 20;
constexpr qsizetype MostFiles = 300'000;
constexpr qsizetype MostValues = 10 * MostFiles;

struct Head {
    int size;
    qint64 length; // of what follows
};

// The head of an AMF3 byte array.
std::optional<Head> readHead(QByteArrayView bytes)
{
    if (bytes.isEmpty() || bytes[0] != ByteArrayMarker)
        return {};
    // The first three bytes carry seven bits each, and their highest bit says that another
    // follows; a fourth gives all eight. The bytes 0C 81 03 make 1 << 7 | 3 = 131. Its lowest bit
    // is set, so the length is 131 >> 1 = 65, behind a head of three bytes.
    quint32 number = 0;
    for (int i = 1; i < std::min<qsizetype>(LongestHead, bytes.size()); ++i) {
        const auto byte = quint8(bytes[i]);
        const bool isLast = byte < 0x80 || i == LongestHead - 1;
        number = i == LongestHead - 1 ? number << 8 | byte : number << 7 | (byte & 0x7F);
        if (isLast) // its lowest bit tells a length from a reference
            return number & 1 ? std::optional(Head{ i + 1, number >> 1 }) : std::nullopt;
    }
    return {};
}

// NaN, negative and too large numbers become 0. The range is tested before the cast, because
// converting a double that doesn't fit is undefined.
quint32 unsignedNumber(const Value& value)
{
    const double number = value.toNumber();
    return number >= 0 && number <= std::numeric_limits<quint32>::max() ? quint32(number) : 0;
}

QDateTime readDate(const Value& milliseconds)
{
    // This is 100 million days on either side of 1970. NaN fails the comparison too and gives an
    // invalid date.
    constexpr double Latest = 8.64e15;
    const double number = milliseconds.toNumber();
    return std::abs(number) <= Latest ? QDateTime::fromMSecsSinceEpoch(qint64(number), Qt::UTC) : QDateTime();
}

ZARNObjectFile readFile(const Value& record)
{
    return { record["NAME"].toText(), record["EXTENSION"].toText(), unsignedNumber(record["SIZE"]),
        unsignedNumber(record["START"]), record["COMPRESS"].toText(), record["PATH"].toText() };
}

std::optional<ZARNObjectArchive> unpack(QByteArrayView packed)
{
    const auto bytes = runtime::deflate::unpack(packed, LargestUnpacked);
    const auto index = bytes ? runtime::amf3::read(*bytes, nullptr, MostValues) : std::nullopt;
    if (!index || !(*index)["FILES"].isList() || (*index)["FILES"].size() > MostFiles)
        return {};

    ZARNObjectArchive archive;
    archive.CODE = (*index)["CODE"].toText();
    archive.PUBLICKEY = (*index)["PUBLICKEY"].toText();
    archive.DATE = readDate((*index)["DATE"]);
    for (const auto& record : (*index)["DIRS"].items())
        archive.DIRS.push_back({ record["RELATIVE_PATH"].toText(), record["NATIVE_PATH"].toText() });
    archive.FILES.reserve((*index)["FILES"].size());
    for (const auto& record : (*index)["FILES"].items())
        archive.FILES.push_back(readFile(record));
    return archive;
}

} // namespace

std::optional<ZARNObjectArchive> readAt(QIODevice& package, qint64 start, qint64 end)
{
    // The span is limited before the read, since all of it is held in memory.
    if (start < 0 || start >= end || end - start > LargestIndex + LongestHead || !package.seek(start))
        return {};
    const auto bytes = package.read(end - start);
    const auto head = readHead(bytes);
    if (!head || head->size + head->length != end - start)
        return {};
    return unpack(QByteArrayView(bytes).sliced(head->size));
}

std::optional<ZARNObjectArchive> search(QIODevice& package, qint64 end)
{
    constexpr qint64 Step = 1 << 16;
    int heads = 100; // a sound package has one, seldom two by chance; only ill will writes many
    // No head can lie farther from the end than this, so what comes before is never read.
    const qint64 last = std::max<qint64>(0, end - LargestIndex - LongestHead);
    // With the end at 200000 the steps begin at 134464, 68928, 3392 and 0.
    for (qint64 stepEnd = end; stepEnd > last; stepEnd -= Step) {
        const qint64 stepStart = std::max(last, stepEnd - Step);
        if (!package.seek(stepStart))
            return {};
        // A head may reach into the step before.
        const auto bytes = package.read(std::min(end, stepEnd + LongestHead) - stepStart);
        // Going backwards tries the fitting head nearest to the end first.
        for (qint64 i = std::min(stepEnd - stepStart, qint64(bytes.size())) - 1; i >= 0; --i) {
            const auto head = readHead(QByteArrayView(bytes).sliced(i));
            // A byte that looks like a marker is common, so a head counts only when its length
            // leads exactly to the end. Only such a place costs a full read and counts against the
            // allowance.
            if (!head || stepStart + i + head->size + head->length != end)
                continue;
            if (auto archive = readAt(package, stepStart + i, end))
                return archive;
            if (--heads == 0)
                return {};
        }
    }
    return {};
}

QByteArray write(const ZARNObjectArchive& archive)
{
    // The keys have to match those that unpack() and readFile() look up.
    auto dirs = Value::list();
    for (const auto& dir : archive.DIRS)
        dirs.append(
            Value::object({ { "RELATIVE_PATH", dir.RELATIVE_PATH }, { "NATIVE_PATH", dir.NATIVE_PATH } }));
    auto files = Value::list();
    for (const auto& file : archive.FILES)
        files.append(
            Value::object({ { "NAME", file.NAME }, { "EXTENSION", file.EXTENSION }, { "SIZE", file.SIZE },
                { "START", file.START }, { "COMPRESS", file.COMPRESS }, { "PATH", file.PATH } }));
    const auto index = Value::object({ { "CODE", archive.CODE }, { "PUBLICKEY", archive.PUBLICKEY },
        { "DATE", runtime::amf3::date(double(archive.DATE.toMSecsSinceEpoch())) }, { "DIRS", dirs },
        { "FILES", files } });
    // The inner call writes the object; the outer one wraps the packed bytes as a byte array,
    // whose head readAt() expects.
    return runtime::amf3::write(runtime::deflate::pack(runtime::amf3::write(index)));
}

} // namespace books::packageIndex
