#pragma once

#include "runtime/components/TextBlock.h"
#include "runtime/looks/Theme.h"
#include "runtime/views/View.h"

namespace runtime {

// A text to read: plain, never markup. Lets presses through.
class Label : public View {
public:
    explicit Label(QString text = {}, double size = theme::BodyText, QColor color = theme::Text);

    const QString& text() const { return _text; }
    void setText(const QString& text);
    void setTextSize(double pixels);
    void setWeight(QFont::Weight weight);
    void setColor(QColor color);
    void setAlign(Qt::Alignment align); // within the label's box
    // One line, unless said otherwise; 0: as many as the text needs at the width that the layout gives.
    void setMaxLines(int lines);

protected:
    QSizeF measure() override;
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override { return box().adjusted(-2, -4, 2, 4); } // accents and slanted letters

private:
    void formChanged();

    QString _text;
    QColor _color;
    TextBlock::Form _form;
    TextBlock _block;
    double _lastWidth = Unset; // what the layout gave
};

} // namespace runtime
