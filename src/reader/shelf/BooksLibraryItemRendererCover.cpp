/*
 * Shows a blank plate until the cover's picture is drawn, and keeps a round sign on the corner of
 * whichever of the two is seen. setData asks the host for the file, the answer becomes the source
 * of _image, and picture::Drawn then hides the plate and calls for a new layout. A click bubbles
 * up as OPEN_BOOK_REQUEST without saying which book is meant; LibraryController reads that from
 * data().
 */
#include "reader/shelf/BooksLibraryItemRendererCover.h"

#include "engine/events/FileRequest.h"
#include "reader/shelf/LibraryController.h"
#include "runtime/components/Icon.h"

using namespace runtime;

namespace reader {
namespace {

constexpr QSizeF BlankSize{ 300, 400 };
constexpr double SignSize = 64;

const Filter imageFilter{ .kind = Filter::Kind::Glow, .color = theme::rgb(0, 90), .blur = 12 };
const Filter imageFilterRoll{ .kind = Filter::Kind::Glow, .color = theme::rgb(0, 150), .blur = 18 };
const Filter imageFilterDown{
    .kind = Filter::Kind::Glow, .color = theme::Pressed, .blur = 10, .strength = 2
};

} // namespace

BooksLibraryItemRendererCover::BooksLibraryItemRendererCover()
{
    setPressable(true, false); // what is seen of it may change under the finger
    _blank = make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline });
    _blank->wish({ .horizontalCenter = 0,
        .verticalCenter = 0,
        .width = BlankSize.width(),
        .height = BlankSize.height() });
    _blank->make<Icon>("book", 72, theme::Hairline)->centerInParent();

    _image = make<PictureView>();
    _image->setName("image");
    _image->centerInParent();
    _image->listen(picture::Drawn, this, [this] {
        _blank->setVisible(false);
        invalidateLayout();
    });

    _sign = make<Plate>(theme::Accent, Round, Border{ theme::Paper, 3 });
    // The sign stays out of the layout because layOut places it by hand.
    _sign->wish({ .inLayout = false });
    _sign->resizeTo(SignSize, SignSize);
    _sign->make<Icon>("read", 32, theme::Paper)->centerInParent();

    listen(pointer::Click, this, [this] { dispatchBubbling(LibraryController::OPEN_BOOK_REQUEST); });
    listen(pointer::RollOver, this, [this] { showPointer(true, false); });
    listen(pointer::RollOut, this, [this] { showPointer(false, false); });
    listen(pointer::Press, this, [this] { showPointer(true, true); });
    listen(pointer::Release, this, [this] { showPointer(true, false); });
    showPointer(false, false);
}

void BooksLibraryItemRendererCover::setData(const Value& item)
{
    _data = item;
    const auto cover = item["book"]["cover"].toText();
    // A cover already asked for isn't requested again. _data is replaced before this return, so a
    // click gives the new item even when the picture stays.
    if (cover.isEmpty() || cover == _cover)
        return;
    _cover = cover;
    engine::requestFile(*this, "path", cover, [this](const Value& source) { _image->setSource(source); });
}

void BooksLibraryItemRendererCover::layOut(QSizeF size)
{
    // The limits must be set before View::layOut, and the picture's place can be read only after
    // it.
    _image->wish({ .maxWidth = size.width(), .maxHeight = size.height() });
    View::layOut(size);
    const auto cover = _blank->isVisible() ? QRectF({ _blank->x(), _blank->y() }, _blank->size())
                                           : _image->pictureArea().translated(_image->x(), _image->y());
    // 0.7 of 64 is 44.8: on a cover that ends at (300, 400) the sign starts at (255.2, 355.2) and
    // hangs over by 19.2 each way.
    const auto corner = cover.bottomRight() - QPointF(SignSize, SignSize) * 0.7;
    _sign->moveTo(corner);
}

void BooksLibraryItemRendererCover::showPointer(bool isOver, bool isPressed)
{
    // The pressed glow comes on top of the other one and doesn't replace it.
    Filters filters{ isOver ? imageFilterRoll : imageFilter };
    if (isPressed)
        filters.push_back(imageFilterDown);
    _image->setFilters(std::move(filters));
}

} // namespace reader
