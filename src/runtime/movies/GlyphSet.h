#pragma once

#include <QByteArray>
#include <QHash>
#include <QRawFont>

namespace runtime::movies {

// The glyphs of one font that a movie uses, as their outlines.
class GlyphSet {
public:
    explicit GlyphSet(const QRawFont& font, int id);

    bool isOf(const QRawFont& font) const;
    int id() const { return _id; }
    int indexOf(quint32 glyph); // adds it when it is new

    QByteArray written() const;

private:
    QRawFont _font; // as large as the outlines are written
    int _id;
    QList<quint32> _glyphs;
    QHash<quint32, int> _indexes;
};

} // namespace runtime::movies
