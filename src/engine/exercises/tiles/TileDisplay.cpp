#include "engine/exercises/tiles/TileDisplay.h"

#include "engine/exercises/activity/ItemText.h"
#include "runtime/looks/PlatePainter.h"

namespace engine {

using namespace runtime;

namespace {

RichText capitalized(RichText text)
{
    for (auto& paragraph : text.paragraphs) {
        for (auto& span : paragraph.spans) {
            if (span.text.isEmpty())
                continue;
            span.text.replace(0, 1, span.text.left(1).toUpper());
            return text;
        }
    }
    return text;
}

} // namespace

TileFace::TileFace(const TileObject& tile)
    : _text(tile.text)
    , _corners(tile.styleOptions.borderRadius)
{
    constexpr QSizeF MostOfPicture(240, 160); // where the document doesn't say how large the tile is

    setLayout(
        column({ .gap = 4, .padding = { 10, 6, 10, 6 }, .along = Align::Center, .across = Align::Stretch }));
    wish({ .minWidth = theme::Touch, .minHeight = theme::Touch });
    if (!tile.image.isEmpty()) {
        auto picture = make<PictureView>(tile.image);
        picture->wish(
            { .percentHeight = 100, .maxWidth = MostOfPicture.width(), .maxHeight = MostOfPicture.height() });
    }
    if (_text.isEmpty())
        return;
    _label = make<RichLabel>(RichText::fromMarkup(_text));
    _label->setFont(fontOf(tile.styleOptions));
    _label->setColor(theme::rgb(tile.styleOptions.fontColor));
    _label->setAlign(alignOf(tile.styleOptions) | Qt::AlignVCenter);
}

void TileFace::setCapital(bool isCapital)
{
    if (!_label || std::exchange(_isCapital, isCapital) == isCapital)
        return;
    auto text = RichText::fromMarkup(_text);
    _label->setText(isCapital ? capitalized(std::move(text)) : std::move(text));
}

void TileFace::layOut(QSizeF size)
{
    View::layOut(size);
    const bool isCut = _label && _label->preferredSize().height() > size.height() + 1;
    if (std::exchange(_isCut, isCut) != isCut)
        redraw();
}

void TileFace::draw(QPainter& painter)
{
    if (_isCut)
        drawPlate(painter, box(), Qt::transparent, _corners, { theme::rgb(0x0000FF), 1 });
}

} // namespace engine
