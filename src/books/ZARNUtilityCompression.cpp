/*
 * Reads and writes book packages: the packed files one behind the other, then the index, then a
 * trailer of fixed size that tells, enciphered, where the index begins. Loading happens on a
 * worker, which searches for the index when the trailer doesn't lead to it. Writing is a chain:
 * compress() lists the files, packNextFile() has a worker pack one, addPacked() appends it and
 * asks for the next, and writeIndex() closes the package. Success and failure both pass through
 * endWriting(), and only the error text tells them apart.
 */
#include "books/ZARNUtilityCompression.h"

#include "books/PackageIndex.h"
#include "runtime/events/Background.h"
#include "runtime/values/Deflate.h"

#include <QDir>

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <limits>

namespace books {
namespace {

constexpr int TrailerSize = 255;
// Not a letter of Base64, so the first one marks the end of the sealed offset.
constexpr char TrailerFill = '~';
constexpr int BlockSize = 16;

enum class Direction { Decipher, Encipher };

// AES-128 in CBC mode over whole blocks. A key text is shorter than a key: zero bytes complete it.
QByteArray runCipher(
    Direction direction, const QByteArray& text, const QByteArray& vector, const QString& keyText)
{
    auto key = QByteArray::fromBase64(keyText.toLatin1());
    // Cuts a longer key, too, to the 16 bytes that the cipher reads.
    key.resize(BlockSize, '\0');

    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(
        EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    QByteArray result(text.size(), Qt::Uninitialized);
    int written = 0;
    const auto bytes = [](auto& array) {
        return reinterpret_cast<const unsigned char*>(array.constData());
    };
    // Without padding, OpenSSL neither adds a block nor holds the last one back, so no final call
    // is needed. In return the text must be whole blocks: of 20 bytes only 16 would be written,
    // and the answer would be empty. A wrong key isn't noticed here; it gives other bytes of the
    // same length.
    const bool done = EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, bytes(key), bytes(vector),
                          direction == Direction::Encipher)
        && EVP_CIPHER_CTX_set_padding(context.get(), 0)
        && EVP_CipherUpdate(context.get(), reinterpret_cast<unsigned char*>(result.data()), &written,
            bytes(text), int(text.size()));
    return done && written == text.size() ? result : QByteArray();
}

QByteArray trailerFor(qint64 indexOffset, const QString& keyText)
{
    // An offset has at most 10 digits and fits one block. With the vector that makes 32 bytes, 44
    // letters in Base64, and 211 fill characters behind them.
    const auto text = ZARNUtilityCompression::encrypt(QString::number(indexOffset), keyText);
    return text.toLatin1().leftJustified(TrailerSize, TrailerFill);
}

// Where the trailer says that the index begins; -1 when it doesn't tell, or not to this key.
qint64 indexOffset(const QByteArray& trailer, const QString& keyText)
{
    const auto sealed = QString::fromLatin1(trailer.left(trailer.indexOf(TrailerFill)));
    const auto text = ZARNUtilityCompression::decrypt(sealed, keyText);
    const auto isDigit = [](QChar c) {
        return c >= u'0' && c <= u'9';
    };
    // Only the digits at the start count. When there are none, as when decrypt() answers an empty
    // text, toLongLong() refuses and the offset is -1.
    const auto end = std::find_if_not(text.begin(), text.end(), isDigit);
    bool isNumber = false;
    const auto offset = text.left(end - text.begin()).toLongLong(&isNumber);
    return isNumber ? offset : -1;
}

std::optional<ZARNObjectArchive> readArchive(const QString& file, const QString& trailerKey)
{
    QFile package(file);
    const auto trailerStart = package.size() - TrailerSize;
    // A missing file has size 0 and ends here, like one shorter than the trailer.
    if (trailerStart < 0 || !package.open(QIODevice::ReadOnly) || !package.seek(trailerStart))
        return {};
    const auto trailer = package.read(TrailerSize);
    if (auto archive = packageIndex::readAt(package, indexOffset(trailer, trailerKey), trailerStart))
        return archive;
    // Packages in use were written with other ciphers too.
    return packageIndex::search(package, trailerStart);
}

struct PackedFile {
    std::optional<QByteArray> bytes; // none when the file can't be read
    qint64 sourceSize = 0;
};

PackedFile packFile(const QString& path)
{
    QFile source(path);
    if (!source.open(QIODevice::ReadOnly))
        return {};
    const auto bytes = source.readAll();
    // After a read error readAll() answers what it has got so far, which would pass for the whole
    // file. An empty file is no error and is packed like the others.
    if (source.error() != QFile::NoError)
        return {};
    return { runtime::deflate::pack(bytes), bytes.size() };
}

// The share saved, in percent with two decimals.
QString savedShare(qint64 packed, qint64 unpacked)
{
    // 1,000 bytes packed into 250 give "75.00". A file that grows gives a negative share, 100
    // bytes packed into 110 "-10.00", and an empty one "0", as there is nothing to divide by.
    return unpacked > 0 ? QString::number(100 - 100.0 * packed / unpacked, 'f', 2) : "0";
}

} // namespace

QString ZARNUtilityCompression::encrypt(const QString& text, const QString& keyText)
{
    // A new random vector each time makes the same text come out differently. It isn't secret and
    // goes in front of the result, where decrypt() looks for it.
    QByteArray vector(BlockSize, Qt::Uninitialized);
    if (RAND_bytes(reinterpret_cast<unsigned char*>(vector.data()), BlockSize) != 1)
        return {};
    auto plain = text.toUtf8();
    // Rounds up to whole blocks: 10 bytes become 16, 16 stay 16, 17 become 32. The text must hold
    // no zero byte of its own, since decrypt() stops at the first.
    plain.resize((plain.size() + BlockSize - 1) / BlockSize * BlockSize, '\0');
    return QString::fromLatin1((vector + runCipher(Direction::Encipher, plain, vector, keyText)).toBase64());
}

QString ZARNUtilityCompression::decrypt(const QString& base64Text, const QString& keyText)
{
    const auto sealed = QByteArray::fromBase64(base64Text.toLatin1());
    // The vector and at least one block: 32 bytes pass, 16 or 40 don't.
    if (sealed.size() <= BlockSize || sealed.size() % BlockSize != 0)
        return {};
    const auto text
        = runCipher(Direction::Decipher, sealed.sliced(BlockSize), sealed.first(BlockSize), keyText);
    // A text that fills its last block has no zero byte. indexOf() then answers -1, with which
    // fromUtf8() reads up to the terminator behind the array.
    return QString::fromUtf8(text.constData(), text.indexOf('\0')); // zero bytes complete the last block
}

void ZARNUtilityCompression::load(const QString& file)
{
    _loadingPercent = 0;
    // The worker gets its own copies of the path and the key and touches no member.
    runtime::inBackground(
        *this, [file, key = _trailerKey] { return readArchive(file, key); },
        [this](std::optional<ZARNObjectArchive> archive) {
            if (!archive) {
                dispatch(ERROR, "Le fichier du livre est endommagé.");
                return;
            }
            _loadingPercent = 100;
            dispatch(ZARNEventFile::LOAD_PROGRESS);
            copyRecords(std::move(*archive));
        },
        [this] { dispatch(ERROR, NoMemory); });
}

void ZARNUtilityCompression::copyRecords(ZARNObjectArchive archive)
{
    // Made once, as the event goes out for each record.
    static const runtime::EventType progress = ZARNEventFile::LOAD_PROGRESS;
    for (std::size_t i = 0; i < archive.FILES.size(); ++i) {
        // Starts again from 0 after the 100 that load() has announced, and stays below 100: four
        // files give 0, 25, 50 and 75. An index without files goes straight to LOAD_COMPLETE.
        _loadingPercent = 100.0 * i / archive.FILES.size();
        dispatch(progress);
    }
    ZARNEventFile complete(ZARNEventFile::LOAD_COMPLETE);
    complete.archive = std::move(archive);
    dispatch(complete);
}

void ZARNUtilityCompression::compress(
    const QString& sourceFolder, const QString& destinationFolder, const QString& name)
{
    _errorText.clear();
    // Absolute, because listContent() cuts this prefix off the absolute paths that it finds.
    _sourceFolder = QDir(sourceFolder).absolutePath();
    _output.setFileName(QDir(destinationFolder).absoluteFilePath(name + ".zarn"));
    // Removed before the listing and opened only after it: a package written into its own source
    // folder would otherwise be listed as one of the files to pack.
    _output.remove();
    listContent();
    if (_contentFiles.empty())
        return endWithout("There is no file to pack in " + _sourceFolder);
    if (!_output.open(QIODevice::WriteOnly))
        return endWithout(_output.fileName() + ": " + _output.errorString());
    packNextFile();
}

void ZARNUtilityCompression::listContent()
{
    _contentDirs.clear();
    _contentFiles.clear();
    _packedFiles = 0;

    const auto addFolder = [this](const auto& addAgain, const QString& path) -> void {
        // With the source folder /a/book, the folder /a/book/img becomes /img, and the source
        // folder itself a lone separator.
        const auto relativePath = path == _sourceFolder
            ? QString(QDir::separator())
            : QDir::toNativeSeparators(path.mid(_sourceFolder.size()));
        _contentDirs.push_back({ relativePath, QDir::toNativeSeparators(path) });
        for (const auto& file : QDir(path).entryInfoList(QDir::Files | QDir::Hidden)) {
            if (file.fileName() != "Thumbs.db")
                _contentFiles.push_back(
                    { .NAME = file.fileName(), .EXTENSION = file.suffix(), .PATH = relativePath });
        }
        // Links to folders are left out, as one that points to a folder above would never let the
        // recursion end.
        for (const auto& folder :
            QDir(path).entryInfoList(QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot | QDir::NoSymLinks))
            addAgain(addAgain, folder.absoluteFilePath());
    };
    addFolder(addFolder, _sourceFolder);
}

void ZARNUtilityCompression::packNextFile()
{
    if (compressFiles().empty())
        return writeIndex();

    _compressPercent = 0;
    // The front of compressFiles() has to be the record at _packedFiles, for that is the one that
    // addPacked() fills in.
    const auto& record = compressFiles().front();
    const auto source = _sourceFolder + record.PATH + QDir::separator() + record.NAME;
    // One file at a time, so that the packed bytes are appended in the order of the list and only
    // one file is held in memory.
    runtime::inBackground(
        *this, [source] { return packFile(source); },
        [this, source](const PackedFile& file) {
            if (file.bytes)
                addPacked(*file.bytes, file.sourceSize);
            else
                endWithout(source + " can't be read");
        });
}

void ZARNUtilityCompression::addPacked(const QByteArray& packed, qint64 sourceSize)
{
    constexpr qint64 LastOffset = std::numeric_limits<quint32>::max(); // also of the index behind the files
    // Checked before the cast to 32 bits, which would silently cut a larger offset. The sum is
    // where the next file or the index will begin, so it has to fit as well.
    if (_output.pos() + packed.size() > LastOffset)
        return endWithout("A package holds no more than 4 GB");

    auto& record = _contentFiles[_packedFiles];
    record.START = quint32(_output.pos());
    record.SIZE = quint32(packed.size());
    record.COMPRESS = savedShare(packed.size(), sourceSize);
    if (_output.write(packed) != packed.size())
        return endWithout(_output.fileName() + ": " + _output.errorString());

    _compressPercent = 100;
    ZARNEventFile progress(ZARNEventFile::CREATE_PROGRESS);
    // Copied once START, SIZE and COMPRESS are known, so that listeners get the complete record.
    progress.file = record;
    dispatch(progress);

    ++_packedFiles;
    packNextFile();
}

void ZARNUtilityCompression::writeIndex()
{
    const auto byPlace = [](const auto& a, const auto& b) {
        const int order = a.PATH.compare(b.PATH, Qt::CaseInsensitive);
        return order != 0 ? order < 0 : a.NAME.compare(b.NAME, Qt::CaseInsensitive) < 0;
    };
    const auto byPath = [](const auto& a, const auto& b) {
        return a.RELATIVE_PATH.compare(b.RELATIVE_PATH, Qt::CaseInsensitive) < 0;
    };
    // Sorted only now: until the last file is packed, _packedFiles counts along the order of the
    // listing. The packed bytes stay where they are, as each record has its START. Names that
    // differ only in case keep their order.
    std::stable_sort(_contentFiles.begin(), _contentFiles.end(), byPlace);
    std::stable_sort(_contentDirs.begin(), _contentDirs.end(), byPath);

    // Taken before the write, which moves the position past the index and the trailer.
    const auto offset = _output.pos();
    ZARNObjectArchive archive;
    archive.CODE = "AZER";
    archive.PUBLICKEY = _publicKey;
    archive.DIRS = std::exchange(_contentDirs, {});
    archive.FILES = std::exchange(_contentFiles, {});
    const auto end = packageIndex::write(archive) + trailerFor(offset, _trailerKey);
    // write() may only fill the buffer of QFile; a full disk can show as late as flush().
    if (_output.write(end) != end.size() || !_output.flush())
        return endWithout(_output.fileName() + ": " + _output.errorString());
    endWriting();
}

void ZARNUtilityCompression::endWithout(const QString& reason)
{
    // Set before endWriting() sends its event, in which listeners look for the reason. What was
    // written so far is deleted, so no half package stays behind.
    _errorText = reason;
    _output.close();
    QFile::remove(_output.fileName()); // its own remove() doesn't remove what could not be written
    endWriting();
}

void ZARNUtilityCompression::endWriting()
{
    _output.close();
    _contentDirs.clear();
    _contentFiles.clear();
    _packedFiles = 0;
    _compressPercent = 0;
    // Comes last, when the lists and counters are empty again. The error text stays until the next
    // compress().
    dispatch(ZARNEventFile::CREATE_COMPLETE);
}

} // namespace books
