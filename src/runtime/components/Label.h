#pragma once

#include "runtime/components/ReadingText.h"
#include "runtime/components/TextBlock.h"
#include "runtime/looks/Theme.h"

namespace runtime {

// A text to read: plain, never markup. Lets presses through.
class Label : public ReadingText {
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
    QSizeF naturalSize() override;
    double heightFor(double width) override { return _block.heightFor(width); }
    bool mayBreak() const override { return _form.maxLines != 1; }
    void draw(QPainter& painter) override;

private:
    QString _text;
    QColor _color;
    TextBlock::Form _form;
    TextBlock _block;
};

} // namespace runtime
