/*
 * Measures, breaks and paints plain text, and keeps the results until the text or its form
 * changes. set() drops the natural size and the lines; naturalSize() and breakFor() make them
 * again when they are asked for. draw() and heightFor() share the lines of breakFor(), so
 * measuring and then painting at one width breaks the text once.
 */
#include "runtime/components/TextBlock.h"

#include <QFontMetricsF>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace runtime {

void TextBlock::set(const QString& text, const Form& form)
{
    if (text == _text && form == _form)
        return;
    _text = text;
    _form = form;
    _natural = {};
    _lines.reset();
}

QString TextBlock::shownText() const
{
    auto text = _text;
    // A single line shows "a\nb" as "a b"; otherwise the separator makes the layout start a new
    // line. "\r\n" goes first, or it would count as two breaks.
    const auto breakSign = _form.maxLines == 1 ? QChar(' ') : QChar(QChar::LineSeparator);
    text.replace("\r\n", "\n").replace('\n', breakSign).replace('\r', breakSign);
    return text;
}

QSizeF TextBlock::naturalSize() const
{
    if (_natural.isEmpty()) {
        const QFontMetricsF metrics(_form.font);
        const auto lines = shownText().split(QChar(QChar::LineSeparator));
        double width = 0;
        for (const auto& line : lines)
            width = std::max(width, metrics.horizontalAdvance(line));
        // With maxLines 2, a text of five lines is two lines high, but as wide as the widest of
        // all five.
        const auto count = _form.maxLines > 0 ? std::min<int>(_form.maxLines, lines.size()) : lines.size();
        _natural = { std::ceil(width), std::ceil(metrics.lineSpacing() * count) };
    }
    return _natural;
}

double TextBlock::heightFor(double width)
{
    if (width >= naturalSize().width())
        return naturalSize().height();
    breakFor(width);
    return std::ceil(_height);
}

void TextBlock::breakFor(double width)
{
    if (_lines && width == _width)
        return;
    _width = width;

    const QFontMetricsF metrics(_form.font);
    auto text = shownText();
    if (_form.maxLines == 1 && naturalSize().width() > width)
        text = metrics.elidedText(text, Qt::ElideRight, width);

    // The layout would like a pixel more than the metrics say.
    const bool isWhole = _form.maxLines == 1 || width >= naturalSize().width();
    const int most = _form.maxLines > 0 ? _form.maxLines : std::numeric_limits<int>::max();
    auto breakLines = [&] {
        _lines = std::make_unique<QTextLayout>(text, _form.font);
        QTextOption option(_form.align & Qt::AlignHorizontal_Mask);
        option.setWrapMode(isWhole ? QTextOption::NoWrap : QTextOption::WrapAtWordBoundaryOrAnywhere);
        _lines->setTextOption(option);
        _lines->setCacheEnabled(true);
        _height = 0;
        _lines->beginLayout();
        for (int count = 0; count < most; ++count) {
            auto line = _lines->createLine();
            if (!line.isValid())
                break;
            line.setLineWidth(width);
            // Half of the leading goes above the line: a leading of 3 moves it down by 2 pixels,
            // while the next line still follows at the full line spacing.
            line.setPosition({ 0, _height + std::ceil(metrics.leading() / 2) });
            _height += metrics.lineSpacing();
        }
        _lines->endLayout();
    };
    breakLines();

    // What is left over after the last line goes into it, shortened.
    const auto last = _lines->lineAt(_lines->lineCount() - 1);
    // If the last line starts at 30 with 8 characters and the text has 50, then 38 < 50 and
    // everything from 30 on is elided to the width. Its separators become spaces, so that it stays
    // one line, and the lines before it break as they did.
    if (_form.maxLines > 1 && last.isValid() && last.textStart() + last.textLength() < text.size()) {
        auto rest = text.mid(last.textStart()).replace(QChar(QChar::LineSeparator), ' ');
        text = text.left(last.textStart()) + metrics.elidedText(rest, Qt::ElideRight, width);
        breakLines();
    }
}

void TextBlock::draw(QPainter& painter, const QRectF& area, QColor color)
{
    if (_text.isEmpty() || area.isEmpty())
        return;
    breakFor(area.width());
    double offset = 0;
    // Negative when the text is higher than the area, so it then sticks out evenly above and
    // below.
    if (_form.align & Qt::AlignVCenter)
        offset = std::round((area.height() - _height) / 2);
    else if (_form.align & Qt::AlignBottom)
        offset = area.height() - _height;
    painter.setPen(color);
    _lines->draw(&painter, area.topLeft() + QPointF(0, offset));
}

} // namespace runtime
