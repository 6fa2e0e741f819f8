#include "engine/exercises/tiles/TileDisplay.h"

#include "engine/exercises/activity/ItemText.h"
#include "runtime/looks/PlatePainter.h"

namespace engine {

using namespace runtime;

namespace {

constexpr double Gap = 4; // between picture and text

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
    // A document that says how large a tile is has counted on little more than the text.
    const auto& style = tile.styleOptions;
    const bool hasWidth = isSet(style.width), hasHeight = isSet(style.height);
    const double beside = hasWidth ? std::clamp(style.width / 25, 4.0, 10.0) : 10, above = hasHeight ? 2 : 6;
    QSizeF room(style.width - 2 * beside, style.height - 2 * above);
    setLayout(column({ .gap = Gap,
        .padding = { beside, above, beside, above },
        .along = Align::Center,
        .across = Align::Center }));
    wish({ .minWidth = hasWidth ? 0 : theme::Touch, .minHeight = hasHeight ? 0 : theme::Touch });

    if (!tile.image.isEmpty())
        addPicture(tile.image, room);
    if (_text.isEmpty())
        return;
    if (!tile.image.isEmpty()) // the picture keeps its share
        room.setHeight((room.height() - Gap) / 2);
    const auto text = RichText::fromMarkup(_text);
    _label = make<RichLabel>(text);
    _label->wish({ .percentWidth = 100 });
    auto [font, hasRoom] = fontThatFits(style, text.text(), room);
    if (!hasRoom) // a word is read more easily in one piece
        font = fontThatFits(
            style, text.text(), room.width(), [](const QFont&) { return Unset; }, 7)
                   .font;
    _label->setFont(font);
    _label->setColor(theme::rgb(style.fontColor));
    _label->setAlign(alignOf(style) | Qt::AlignVCenter);
}

// Where the document doesn't say how large the tile is, it is as large as its picture, within limits. A text
// may have to make room for it before it is loaded.
void TileFace::addPicture(const QString& source, QSizeF room)
{
    const bool hasWidth = isSet(room.width()), hasHeight = isSet(room.height());
    const QSizeF most(hasWidth ? room.width() : 240, hasHeight ? room.height() : 160);
    const auto least = hasHeight ? most.height() / 3 : 0; // however long the text
    auto picture = make<PictureView>(source);
    picture->wish({ .percentWidth = 100,
        .percentHeight = 100,
        .minWidth = hasWidth ? 0 : most.width() / 2,
        .minHeight = hasHeight ? least : most.height() / 2 });
    const auto fit = [most, least, picture = picture.get()] {
        const auto natural = picture->picture()->size();
        const auto size = natural.scaled(most, Qt::KeepAspectRatio).boundedTo(natural);
        picture->wish({ .minWidth = 0,
            .minHeight = std::min(least, size.height()),
            .maxWidth = size.width(),
            .maxHeight = size.height() });
    };
    picture->listen(picture::Complete, this, fit);
    if (picture->picture())
        fit();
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
    const bool isCut = _label && _label->y() + _label->preferredSize().height() > size.height() + 1;
    if (std::exchange(_isCut, isCut) == isCut)
        return;
    setClipped(isCut); // it covers no other tile
    redraw();
}

void TileFace::draw(QPainter& painter)
{
    if (_isCut)
        drawPlate(painter, box(), Qt::transparent, _corners, { theme::rgb(0x0000FF), 1 });
}

} // namespace engine
