#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/movies/Tags.h"

namespace runtime::movies {

// The tags of a movie or a sprite, one behind the other.
class TagReader {
public:
    explicit TagReader(QByteArrayView tags)
        : _reader(tags)
    {
    }

    bool next() // false at the end
    {
        constexpr int Long = 0x3f;
        if (_reader.isAtEnd())
            return false;
        const int head = _reader.u16();
        const auto size = head & Long;
        _tag = Tag(head >> 6);
        _body = _reader.bytes(size == Long ? qsizetype(_reader.u32()) : size);
        return _tag != Tag::End;
    }

    Tag tag() const { return _tag; }
    QByteArrayView body() const { return _body; }

private:
    BitReader _reader;
    Tag _tag = Tag::End;
    QByteArrayView _body;
};

} // namespace runtime::movies
