#include "reader/shelf/BooksLibraryItemRendererCover.h"

#include "engine/events/BookApplicationEvent.h"
#include "reader/shelf/BookImporterEvent.h"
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
    _blank = make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline });
    _blank->wish([](auto& wish) {
        wish.width = BlankSize.width();
        wish.height = BlankSize.height();
        wish.horizontalCenter = wish.verticalCenter = 0;
    });
    _blank->make<Icon>("book", 72, theme::Hairline)->wish([](auto& wish) {
        wish.horizontalCenter = wish.verticalCenter = 0;
    });

    _image = make<PictureView>();
    _image->setName("image");
    _image->wish([](auto& wish) { wish.horizontalCenter = wish.verticalCenter = 0; });
    _image->listen(picture::Drawn, this, [this](Event&) {
        _blank->setVisible(false);
        invalidateLayout();
    });

    _sign = make<Plate>(theme::Accent, Round, Border{ theme::Paper, 3 });
    _sign->wish([](auto& wish) { wish.inLayout = false; });
    _sign->resizeTo(SignSize, SignSize);
    _sign->make<Icon>("read", 32, theme::Paper)->wish([](auto& wish) {
        wish.horizontalCenter = wish.verticalCenter = 0;
    });

    listen(pointer::Click, this, [this](Event&) { dispatchBubbling(LibraryController::OPEN_BOOK_REQUEST); });
    listen(pointer::RollOver, this, [this](Event&) { showPointer(true, false); });
    listen(pointer::RollOut, this, [this](Event&) { showPointer(false, false); });
    listen(pointer::Press, this, [this](Event&) { showPointer(true, true); });
    listen(pointer::Release, this, [this](Event&) { showPointer(true, false); });
    showPointer(false, false);
}

void BooksLibraryItemRendererCover::setData(const Value& item)
{
    _data = item;
    const auto cover = item["book"]["cover"].toText();
    if (cover.isEmpty() || cover == _cover)
        return;
    _cover = cover;
    const Value::Function show = [this, life = life()](const Value::Arguments& answer) {
        if (!life.expired())
            _image->setSource(answer.empty() ? Value() : answer[0]);
        return Value();
    };
    dispatch(BookImporterEvent(engine::BookApplicationEvent::FILE_REQUEST,
        Value::object({ { "path", cover }, { "callback", show } }), true));
}

void BooksLibraryItemRendererCover::layOut(QSizeF size)
{
    _image->wish([size](auto& wish) {
        wish.maxWidth = size.width();
        wish.maxHeight = size.height();
    });
    View::layOut(size);
    const auto cover = _blank->isVisible() ? QRectF({ _blank->x(), _blank->y() }, _blank->size())
                                           : _image->pictureArea().translated(_image->x(), _image->y());
    const auto corner = cover.bottomRight() - QPointF(SignSize, SignSize) * 0.7;
    _sign->moveTo(corner.x(), corner.y());
}

void BooksLibraryItemRendererCover::showPointer(bool isOver, bool isPressed)
{
    Filters filters{ isOver ? imageFilterRoll : imageFilter };
    if (isPressed)
        filters.push_back(imageFilterDown);
    _image->setFilters(std::move(filters));
}

} // namespace reader
