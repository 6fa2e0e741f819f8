#pragma once

#include "runtime/movies/Allowance.h"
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
    explicit BitmapReader(Allowance& allowance);

    void setJpegTables(QByteArrayView tables) { _jpegTables = tables; } // shared by old photographs

    // Null when it is damaged or too large.
    BitmapPtr read(Tag tag, QByteArrayView body);

private:
    BitmapPtr readFile(QByteArrayView bytes, QByteArrayView alpha = {});
    BitmapPtr readJpeg(const QByteArray& jpeg, QByteArrayView alpha = {});
    BitmapPtr readLossless(BitReader& reader, bool hasAlpha);

    BitmapPtr start(QSize size, std::function<QImage()> decode);

    Allowance& _allowance;
    QByteArrayView _jpegTables;
    QThreadPool _decoders;
};

} // namespace runtime::movies
