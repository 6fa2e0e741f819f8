#pragma once

#include <QColor>
#include <QFont>
#include <QTextLayout>

#include <memory>

class QPainter;

namespace samplebook {

struct TextStyle {
    qreal size = 16; // pixels of the page
    QFont::Weight weight = QFont::Normal;
    QColor color = "#2b2b2b";
    qreal leading = 1.4; // from line to line, in sizes
    Qt::Alignment alignment = Qt::AlignLeft;
    bool isItalic = false;
};

// A text broken into lines of one width. "**bold**" and "*italic*" inside it are taken as such.
class Paragraph {
public:
    Paragraph(const QString& text, const TextStyle& style, qreal width);

    qreal height() const { return _height; }
    qreal width() const; // of the longest line
    void paint(QPainter& painter, QPointF place) const;

private:
    std::shared_ptr<QTextLayout> _layout;
    QColor _color;
    qreal _height = 0;
};

} // namespace samplebook
