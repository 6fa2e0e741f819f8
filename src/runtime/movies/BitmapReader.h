#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/movies/Bitmap.h"
#include "runtime/movies/Tags.h"

namespace runtime::movies {

// Reads the pictures of one movie, photographs and exact ones. All of them together may take so many
// pixels and no more: a few bytes can ask for billions.
class BitmapReader {
public:
    void setJpegTables(QByteArrayView tables) { _jpegTables = tables; } // shared by old photographs

    BitmapPtr read(Tag tag, QByteArrayView body); // null when it is damaged or too large

private:
    BitmapPtr readFile(QByteArrayView bytes, QByteArrayView alpha = {});
    BitmapPtr readJpeg(QByteArray jpeg, QByteArrayView alpha = {});
    BitmapPtr readLossless(BitReader& reader, bool hasAlpha);
    static bool take(qint64& left, qint64 pixels);

    QByteArrayView _jpegTables;
    qint64 _decoded = 48 * 1024 * 1024;
    qint64 _kept = 24 * 1024 * 1024;
};

} // namespace runtime::movies
