#pragma once

#include "runtime/movies/BitReader.h"

#include <QImage>

#include <array>

namespace runtime::movies {

// What a placed thing does to its colours: each part times a factor, plus an addend.
class ColorChange {
public:
    static ColorChange read(BitReader& reader, bool hasAlpha);
    static ColorChange opaque(); // every colour, as it is
    static ColorChange white(); // as transparent as it is

    bool isNone() const { return *this == ColorChange(); }
    bool isOpacityOnly() const;
    bool hidesAll() const { return _factors[Alpha] <= 0 && _addends[Alpha] <= 0; }
    qreal opacity() const { return std::clamp(_factors[Alpha], 0.0, 1.0); }

    QColor operator()(const QColor& color) const;
    QImage operator()(const QImage& picture) const;
    ColorChange operator*(const ColorChange& outer) const; // this one first

    bool operator==(const ColorChange&) const = default;

private:
    enum Part { Red, Green, Blue, Alpha, Parts };

    int changed(Part part, int value) const;

    std::array<qreal, Parts> _factors{ 1, 1, 1, 1 };
    std::array<qreal, Parts> _addends{}; // of 255
};

} // namespace runtime::movies
