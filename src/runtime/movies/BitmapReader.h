#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/movies/Bitmap.h"
#include "runtime/movies/Tags.h"

#include <QThreadPool>

#include <functional>

namespace runtime::movies {

// Reads the pictures of one movie, photographs and exact ones. They are decoded in the background, and
// all there when the reader goes.
class BitmapReader {
public:
    void setJpegTables(QByteArrayView tables) { _jpegTables = tables; } // shared by old photographs

    // Null when it is damaged, or when all of them together ask for too much: a few bytes can mean
    // billions of pixels.
    BitmapPtr read(Tag tag, QByteArrayView body);

private:
    BitmapPtr readFile(QByteArrayView bytes, QByteArrayView alpha = {});
    BitmapPtr readJpeg(const QByteArray& jpeg, QByteArrayView alpha = {});
    BitmapPtr readLossless(BitReader& reader, bool hasAlpha);

    bool take(qint64 pixels, qint64 bytes);
    BitmapPtr start(QSize size, std::function<QImage()> decode);

    QByteArrayView _jpegTables;
    qint64 _pixelsLeft = 48 * 1024 * 1024; // to decode
    qint64 _bytesLeft = 144 * 1024 * 1024; // of memory, if all were decoded at once
    QThreadPool _decoders;
};

} // namespace runtime::movies
