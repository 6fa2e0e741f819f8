#pragma once

#include "runtime/values/Xml.h"

#include <QColor>
#include <QPointF>
#include <QRectF>

#include <optional>
#include <vector>

namespace engine {

// The places in a document are pixels of the board, or percent of its size. This is how large one of its
// units is on the board.
struct BoardScale {
    double x = 1;
    double y = 1;

    QPointF toPixels(QPointF place) const { return { place.x() * x, place.y() * y }; }
    QPointF toDocument(QPointF pixels) const { return { pixels.x() / x, pixels.y() / y }; }
    QRectF toPixels(const QRectF& box) const;
    QRectF toDocument(const QRectF& pixels) const;
    bool isValid() const { return x > 0 && y > 0; } // the board has a size
    bool operator==(const BoardScale&) const = default;
};

// A stroke, a line or a shape, in the texts of the document. A null text is no element at all.
struct DrawRecord {
    static inline const QString Pencil = "pencil", Marker = "marker", Line = "line"; // types
    static inline const QString Square = "square", Round = "round"; // types of shapes, and of the spot

    QString type;
    QString drawData; // points as "x y|x y"; of a shape its corner, then its width and height
    QString colorType;
    QString alphaType;
    QString lineSize;
    QString lineType;

    bool isStroke() const { return type == Pencil || type == Marker || type == Line; }
    bool isShape() const { return type == Square || type == Round; }
    bool operator==(const DrawRecord&) const = default;
};

// A hole in the dark over a page.
struct SpotRecord {
    QString type;
    QString drawData;

    bool operator==(const SpotRecord&) const = default;
};

struct NoteRecord {
    QRectF box;
    QString text;
    QString fontSize;
    QString chromeColor;
    bool isClosed = false;

    bool operator==(const NoteRecord&) const = default;
};

struct TextRecord {
    QRectF box;
    QString text; // markup

    bool operator==(const TextRecord&) const = default;
};

// All that is drawn and written on a board, in the units of its document.
struct AnnotationsVO {
    std::vector<DrawRecord> drawDataArray;
    std::vector<QPointF> drawDataPositions; // how far each of them was moved
    std::vector<NoteRecord> postItDataArray;
    std::vector<TextRecord> textDataArray;
    std::optional<SpotRecord> spotData;

    // What has no place is left out; all else stays.
    static AnnotationsVO fromXML(const runtime::XmlNode& document);
    runtime::XmlNode::Ptr toXML() const;

    // The document that was read, for as long as nothing differs from it.
    runtime::XmlNode::Ptr source;
    bool isSame(const AnnotationsVO& other) const;
    bool isEmpty() const { return !source && isSame({}); }
};

// Texts of the document.
double readNumber(const QString& text); // 0 where there is none
QColor readColor(const QString& text); // black where there is none
std::vector<QPointF> readPoints(const QString& text); // empty when one of them isn't finite
QString pointText(QPointF point);
QString boxText(const QRectF& box);
std::optional<QRectF> readBox(const QString& text);

} // namespace engine
