#pragma once

#include "runtime/movies/Tags.h"

#include <QByteArray>
#include <QSizeF>

namespace runtime::movies {

// The outer form of a movie: a header with its size, then tags, one behind the other.
class MovieFile {
public:
    static constexpr int Version = 10;

    explicit MovieFile(QSizeF pixels, int version = Version, int frames = 1);

    void add(Tag tag, QByteArrayView body = {});

    void addTags(QByteArrayView tags); // made by append()

    QByteArray plain() const;
    QByteArray packed() const; // by zlib

    // Sprites hold tags as well.
    static void append(QByteArray& tags, Tag tag, QByteArrayView body);

private:
    QByteArray head(char packing) const;

    int _version;
    QByteArray _body;
};

} // namespace runtime::movies
