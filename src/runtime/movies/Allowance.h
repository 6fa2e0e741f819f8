#pragma once

#include <QtGlobal>

namespace runtime::movies {

// How much a movie may hold. A few bytes can mean billions of edges.
class Allowance {
public:
    // One edge, letter, tag or thing on show. False when there were too many.
    bool take()
    {
        ++_things;
        return !isSpent();
    }
    bool isSpent() const { return _things > MostThings; }

    // Pictures count by what they hold, and what it takes to decode them. False when there is no room.
    bool takePicture(qint64 pixels, qint64 bytes)
    {
        if (pixels <= 0 || pixels > _pixelsLeft || bytes > _bytesLeft)
            return false;
        _pixelsLeft -= pixels;
        _bytesLeft -= bytes;
        return true;
    }
    qint64 bytesLeft() const { return _bytesLeft; }

    qint64 bytes() const { return MostBytes - _bytesLeft + BytesPerThing * _things; } // taken, roughly

private:
    static constexpr int MostThings = 500'000; // a dense page has 20,000

    static constexpr qint64 MostBytes = 128 * 1024 * 1024; // of pictures, if all are decoded at once
    static constexpr qint64 BytesPerThing = 80;

    int _things = 0;
    qint64 _pixelsLeft = 48 * 1024 * 1024;
    qint64 _bytesLeft = MostBytes;
};

} // namespace runtime::movies
