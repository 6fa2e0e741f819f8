#pragma once

#include "books/ZARNEventFile.h"
#include "runtime/events/EventDispatcher.h"

#include <QFile>

#include <span>

namespace books {

// The format engine: reads the index of a package and writes whole packages.
//
//     packed files, one after the other | index | trailer of 255 bytes
//
// The trailer holds the place of the index: enciphered, in Base64, filled up with "~".
class ZARNUtilityCompression : public runtime::EventDispatcher {
public:
    static constexpr auto ERROR = "error"; // in place of LOAD_COMPLETE; the reason is its info
    static constexpr auto NoMemory = "Le livre ne peut pas être ouvert : l’appareil manque de mémoire.";

    // The Base64 text of a random initialisation vector and the enciphered text.
    static QString encrypt(const QString& text, const QString& keyText);
    static QString decrypt(const QString& base64Text, const QString& keyText);

    // Ends with LOAD_COMPLETE, which carries the archive.
    void load(const QString& file);
    double loadingPercent() const { return _loadingPercent; }
    void setLoadingPercent(double percent) { _loadingPercent = percent; }

    // Packs a folder with all below it into `name` + ".zarn". Ends with CREATE_COMPLETE, also when there
    // is nothing to pack or something fails: there is no package then, and errorText() says why.
    void compress(const QString& sourceFolder, const QString& destinationFolder, const QString& name);
    double compressPercent() const { return _compressPercent; } // of the file being packed
    void setCompressPercent(double percent) { _compressPercent = percent; }
    const QString& errorText() const { return _errorText; }

    void setPublicKey(const QString& text) { _publicKey = text; }
    // Shared by whoever writes packages and whoever reads them.
    void setTrailerKey(const QString& keyText) { _trailerKey = keyText; }

    const std::vector<ZARNObjectDir>& contentDirs() const { return _contentDirs; }
    const std::vector<ZARNObjectFile>& contentFiles() const { return _contentFiles; }
    std::span<const ZARNObjectFile> compressFiles() const // still to be packed
    {
        return std::span(_contentFiles).subspan(_packedFiles);
    }

private:
    void copyRecords(ZARNObjectArchive archive);
    void listContent();
    void packNextFile();
    void addPacked(const QByteArray& packed, qint64 sourceSize);
    void writeIndex();
    void endWithout(const QString& reason);
    void endWriting();

    double _loadingPercent = 0;
    double _compressPercent = 0;
    QString _publicKey;
    QString _trailerKey = "WUXA7351";

    QString _sourceFolder;
    QFile _output;
    QString _errorText;
    std::vector<ZARNObjectDir> _contentDirs;
    std::vector<ZARNObjectFile> _contentFiles;
    std::size_t _packedFiles = 0;
};

} // namespace books
