#pragma once

#include "runtime/pictures/Picture.h"

#include <QBuffer>
#include <QImageReader>

#include <chrono>

namespace runtime {

// The pictures of an animated file, one after the other. Used by one thread at a time.
class Animation {
public:
    struct Frame {
        Picture::Ptr picture; // none: it has ended
        std::chrono::milliseconds time{ 0 }; // for how long it is shown
    };

    explicit Animation(const QByteArray& bytes);
    Frame next();

private:
    void rewind();

    QByteArray _bytes;
    QBuffer _buffer;
    QImageReader _reader;
    int _roundsLeft; // below 0: for ever
};

} // namespace runtime
