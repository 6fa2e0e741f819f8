/*
 * Shows one tile and keeps its record in step with what the user does. A tile without a stored
 * size has a provisional one until its media is ready, then takes its size from the picture and
 * records it. The texts write into the same record, and typing is passed on as a change.
 */
#include "engine/slides/SlideNode.h"

#include "books/TitleMarkup.h"
#include "engine/editors/EditorSheet.h"
#include "engine/editors/EditorSkins.h"

#include <QPainter>

using namespace runtime;

namespace engine::slides {

using editors::ElementTool;

constexpr double MinWidth = 120;
constexpr double MaxSide = 250; // of a new tile
constexpr QSizeF Unknown(MinWidth, 80); // while there is no picture, or never will be

SlideNode::SlideNode(NodeData data)
    : _data(std::move(data))
{
    setName(_data.title);
    _texts->listen(TileTexts::Typed, this, &SlideNode::typed);
    showRecord();
}

// ---- Its size

QSizeF SlideNode::shownSize() const
{
    return hasSize() ? _data.area().size() : Unknown;
}

QSizeF SlideNode::firstSize() const
{
    const auto natural = media()->naturalSize();
    if (natural.isEmpty())
        return Unknown;
    if (media()->isSign())
        return { MinWidth, std::max(theme::Touch, natural.height()) };
    // Shrinks a large picture but doesn't enlarge a small one: 500 by 400 becomes 250 by 200,
    // while 100 by 60 stays. The next lines then raise each side to at least theme::Touch.
    const auto most = natural.boundedTo({ MaxSide, MaxSide });
    const auto fitted = natural.scaled(most, Qt::KeepAspectRatio).toSize();
    return QSizeF(fitted).expandedTo({ theme::Touch, theme::Touch });
}

void SlideNode::mediaReady()
{
    if (hasSize())
        return;
    const auto size = firstSize();
    _data.width = size.width();
    _data.height = size.height();
    _shape = size;
    showRecord();
    moveOntoPaper();
    sheet()->nodeMoved(*this);
}

QSizeF SlideNode::sizeFor(QSizeF wished) const
{
    // A picture's height follows from its width and the wished height is ignored: with a shape of
    // 250 by 200, a width of 300 gives 240. Otherwise the recorded height stays.
    const auto width = std::max(wished.width(), MinWidth);
    const bool isPicture = media() && !media()->isSign() && !media()->naturalSize().isEmpty();
    return { width, isPicture ? width * _shape.height() / _shape.width() : _data.height };
}

QRectF SlideNode::outlineOf(const QRectF& area) const
{
    return area.adjusted(0, 0, 0, TileTexts::closedHeight(_data));
}

// ---- Its resource and its texts

void SlideNode::setResourceData(const Value& resource)
{
    if (_data.title == NodeData::NewTitle) {
        const auto title = books::titleAsRead(resource["title"].toText());
        _data.title = title.isEmpty() ? "" : title; // a null one would be kept as "null"
        // Builds the fields anew, since they took their text from the record when they were made.
        _texts->edit(isSelected());
    }
    SheetNode::setResourceData(resource);
    _texts->bringToFront();
    redraw();
}

void SlideNode::typed()
{
    setName(_data.title);
    moveOntoPaper();
    tellChanged();
}

void SlideNode::selectedChanged()
{
    // sizeFor() divides by this width, so the shape is taken before the tile can be resized by its
    // handle.
    _shape = shownSize();
    _texts->edit(isSelected());
    drawnAreaChanges();
}

std::vector<ElementTool> SlideNode::tools()
{
    auto size = resizer();
    size.place = [this] {
        return area().bottomRight();
    };
    size.offset = { theme::Touch / 2, 0 }; // beside the title
    const auto shows = [this] {
        showResource();
    };
    return { { toolButton(
                   "deleteBtn", editors::DeleteSkinName, "Supprimer", [this] { sheet()->erase(*this); }),
                 [this] {
                     return area().topLeft();
                 } },
        { toolButton("showBtn", editors::ShowSkinName, "Ouvrir la ressource", shows),
            [this] {
                return area().topRight();
            } },
        size };
}

// ---- Its look

void SlideNode::layOut(QSizeF size)
{
    SheetNode::layOut(size);
    if (media())
        place(*media(), box());
    const auto height = _texts->barsHeight();
    // Bars that would leave the paper move up over the picture: at y 450 on paper ending at 600, a
    // picture 140 high with a bar of 28 gets it at 122, not at 140.
    const auto foot = sheet() ? sheet()->paperArea().bottom() - y() : size.height() + height;
    place(*_texts, { 0, std::min(size.height(), foot - height), size.width(), height });
}

QRectF SlideNode::drawnArea() const
{
    // The selection pen is 10 wide and reaches 5 beyond its rectangle, which this covers.
    constexpr double Frame = 6;
    return box().adjusted(-Frame, -Frame, Frame, Frame + TileTexts::TITLE_BAR_HEIGHT);
}

void SlideNode::draw(QPainter& painter)
{
    if (isSelected()) {
        painter.setPen(QPen(theme::Selection, 10, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        painter.drawRect(box().adjusted(0, 0, 0, TileTexts::TITLE_BAR_HEIGHT));
    }
    const bool showsSign = media() && media()->isSign();
    const double seam = _texts->barsHeight() > 0 ? 1 : 0; // else light falls between picture and title
    painter.fillRect(box().adjusted(0, 0, 0, seam), showsSign ? theme::Graphite : theme::PaperHovered);
}

} // namespace engine::slides
