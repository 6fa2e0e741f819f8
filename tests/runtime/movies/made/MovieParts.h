#pragma once

#include "runtime/movies/BitWriter.h"
#include "runtime/movies/MovieFile.h"

#include <QPoint>

#include <functional>
#include <vector>

// The parts of which movies are made by hand. Measures are in pixels.
namespace made {

using runtime::movies::BitWriter;
using runtime::movies::Tag;
using Write = std::function<void(BitWriter&)>;

QByteArray written(const Write& write);

// Straight edges between points, each run with the styles on its left, on its right, and along it.
struct Run {
    int left, right, line;
    std::vector<QPoint> points;
};
void edges(BitWriter& writer, const std::vector<Run>& runs);
std::vector<Run> box(int left, int top, int width, int height, int fill, int line = 0); // clockwise

struct Styles {
    std::vector<Write> fills, lines;
};
QByteArray shape(Tag tag, int id, const Styles& styles, const std::vector<Run>& runs);

Write color(QColor color, bool hasAlpha = false); // as a fill
Write picture(int kind, int id, QTransform toPixels);

// A thing at a depth, where it was defined unless a matrix moves it.
QByteArray placed(int depth, int id, QTransform matrix = {}, int clipDepth = 0);

} // namespace made
