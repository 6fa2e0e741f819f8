/*
 * Shows text through a TextBlock. Changes to the text or its form go through formChanged(), while
 * a new colour needs only a redraw.
 */
#include "runtime/components/Label.h"

namespace runtime {

Label::Label(QString text, double size, QColor color)
    : _text(std::move(text))
    , _color(color)
    , _form{ theme::font(size) }
{
}

void Label::setText(const QString& text)
{
    if (text == _text)
        return;
    _text = text;
    formChanged();
}

void Label::setTextSize(double pixels)
{
    // Pixel sizes are cut to whole numbers, so going from 14 to 14.6 changes nothing.
    if (_form.font.pixelSize() == int(pixels))
        return;
    _form.font.setPixelSize(int(pixels));
    formChanged();
}

void Label::setWeight(QFont::Weight weight)
{
    if (_form.font.weight() == weight)
        return;
    _form.font.setWeight(weight);
    formChanged();
}

void Label::setAlign(Qt::Alignment align)
{
    if (std::exchange(_form.align, align) != align)
        formChanged();
}

void Label::setMaxLines(int lines)
{
    if (std::exchange(_form.maxLines, lines) != lines)
        formChanged();
}

void Label::setColor(QColor color)
{
    if (std::exchange(_color, color) != color)
        redraw();
}

QSizeF Label::naturalSize()
{
    // Setters don't touch the block; it catches up here and in draw(). heightFor() uses it as it
    // was last set.
    _block.set(_text, _form);
    return _block.naturalSize();
}

void Label::draw(QPainter& painter)
{
    _block.set(_text, _form);
    _block.draw(painter, box(), _color);
}

} // namespace runtime
