#pragma once

#include <QFile>

namespace runtime {

// A file on its way: written beside the place where it belongs, it takes that place in one step once it
// is whole and safe on the disk. What lay there before can be read until then, and an unfinished file
// leaves nothing behind. Only its owner may read it. Used by one thread at a time.
class PartFile {
public:
    explicit PartFile(const QString& path);
    ~PartFile();

    bool open(); // makes missing folders
    bool write(const QByteArray& bytes);
    QByteArray lastBytes(qint64 count); // of what has been written
    bool takePlace();
    bool takePlaceAtOnce(); // the disk may take its time: for what can be made again

    // What a killed application left of the file on that path, if it did.
    static void removeRest(const QString& path);

private:
    bool isThere() const;

    QString _path;
    QFile _part;
    qint64 _flushed = 0; // so much is on its way to the disk
};

} // namespace runtime
