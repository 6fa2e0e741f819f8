/*
 * Decodes a GIF one picture at a time, only when next() is called, and starts the file over from
 * its bytes while rounds are left.
 */
#include "runtime/pictures/Animation.h"

#include "runtime/pictures/BitmapPicture.h"

#include <algorithm>

namespace runtime {
namespace {

using std::chrono::milliseconds;
// Files that ask for no time at all mean the common speed.
constexpr milliseconds LeastTime{ 20 }, UsualTime{ 100 };

} // namespace

Animation::Animation(const QByteArray& bytes)
    : _bytes(bytes)
{
    rewind();
    _roundsLeft = _reader.loopCount();
}

void Animation::rewind()
{
    _buffer.close();
    _buffer.setData(_bytes);
    _buffer.open(QIODevice::ReadOnly);
    _reader.setDevice(&_buffer);
    _reader.setFormat("gif");
}

Animation::Frame Animation::next()
{
    auto image = _reader.read();
    // The count is of repeats: with 2 left at the start, the file is shown three times.
    if (image.isNull() && _roundsLeft != 0) {
        --_roundsLeft;
        rewind();
        image = _reader.read();
    }
    if (image.isNull())
        return {};
    // A file that asks for 10 ms gets 100, one that asks for 20 keeps them.
    const milliseconds time(_reader.nextImageDelay());
    const QSizeF size = image.size();
    return { std::make_shared<BitmapPicture>(std::move(image), size), time < LeastTime ? UsualTime : time };
}

} // namespace runtime
