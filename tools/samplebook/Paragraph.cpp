/*
 * Sets a text in lines when it is constructed, so its height is known before anything is painted.
 * The stars come out first, because the formats are counted in the text without them and the check
 * of the font must see just the signs to be printed; then the layout makes line after line, and
 * paint() draws the finished layout.
 */
#include "Paragraph.h"

#include <QPainter>
#include <QRawFont>

#include <stdexcept>

namespace samplebook {
namespace {

QFont fontOf(const TextStyle& style)
{
    QFont font("Lato");
    font.setPixelSize(int(style.size));
    font.setWeight(style.weight);
    font.setItalic(style.isItalic);
    font.setHintingPreference(QFont::PreferNoHinting);
    return font;
}

// Takes the marks out of a text and answers what they say.
QList<QTextLayout::FormatRange> takeMarks(QString& text, const QFont& plain)
{
    QList<QTextLayout::FormatRange> ranges;
    QString result;
    bool isBold = false;
    bool isItalic = false;
    const auto parts = text.split('*');
    for (qsizetype i = 0; i < parts.size(); ++i) {
        // "a **b** c" splits into "a ", "", "b", "", " c": the empty part turns bold on or off and
        // the loop goes on to the text behind it. An empty part at the very end is a single
        // closing star, as in "*x*".
        if (i > 0 && parts[i].isEmpty() && i + 1 < parts.size()) {
            isBold = !isBold; // two stars in a row
            ++i;
        } else if (i > 0) {
            isItalic = !isItalic;
        }
        if (isBold || isItalic) {
            auto font = plain;
            font.setWeight(isBold ? QFont::Bold : plain.weight());
            font.setItalic(isItalic);
            QTextCharFormat format;
            format.setFont(font);
            ranges.append({ int(result.size()), int(parts[i].size()), format });
        }
        result += parts[i];
    }
    text = result;
    return ranges;
}

// A sign that another font lends looks foreign in a printed line.
void checkSigns(const QString& text, const QFont& font)
{
    const auto raw = QRawFont::fromFont(font);
    for (const auto sign : text) {
        // A line separator needs no glyph, as it ends the line.
        if (!raw.supportsCharacter(sign) && sign != QChar::LineSeparator)
            throw std::runtime_error(
                qPrintable(QString("the book's font has no \"%1\": %2").arg(sign).arg(text)));
    }
}

} // namespace

Paragraph::Paragraph(const QString& marked, const TextStyle& style, qreal width)
    : _color(style.color)
{
    const auto font = fontOf(style);
    auto text = marked;
    const auto ranges = takeMarks(text, font);
    checkSigns(text, font);

    _layout = std::make_shared<QTextLayout>(text, font);
    _layout->setFormats(ranges);
    QTextOption option(style.alignment);
    option.setWrapMode(QTextOption::WordWrap);
    _layout->setTextOption(option);
    _layout->beginLayout();
    const qreal step = style.size * style.leading;
    for (auto line = _layout->createLine(); line.isValid(); line = _layout->createLine()) {
        line.setLineWidth(width);
        // Lines lie size times leading apart, 22.4 pixels for 16 and 1.4, and each is centred in
        // its step.
        line.setPosition({ 0, _height + (step - line.height()) / 2 });
        _height += step;
    }
    _layout->endLayout();
}

qreal Paragraph::width() const
{
    return _layout->maximumWidth();
}

void Paragraph::paint(QPainter& painter, QPointF place) const
{
    painter.setPen(_color);
    _layout->draw(&painter, place);
}

} // namespace samplebook
