#pragma once

#include <QFont>
#include <QTextLayout>

class QPainter;

namespace runtime {

// Plain text, broken into lines once and drawn as often as needed. What doesn't fit ends in "…".
class TextBlock {
public:
    struct Form {
        QFont font;
        Qt::Alignment align = Qt::AlignLeft | Qt::AlignTop;
        int maxLines = 1; // 0: as many as the text needs

        bool operator==(const Form&) const = default;
    };

    void set(const QString& text, const Form& form); // does nothing when all is the same
    const QString& text() const { return _text; }

    QSizeF naturalSize() const; // unbroken but for the line breaks in the text itself
    double heightFor(double width);
    void draw(QPainter& painter, const QRectF& area, QColor color);

private:
    void breakFor(double width);
    QString shownText() const;

    QString _text;
    Form _form;
    mutable QSizeF _natural; // empty: not measured yet
    std::unique_ptr<QTextLayout> _lines;
    double _width = -1; // for which the lines were made
    double _height = 0;
};

} // namespace runtime
