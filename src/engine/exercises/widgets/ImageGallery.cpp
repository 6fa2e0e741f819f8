/*
 * Shows a list of pictures one at a time in a small window that can be moved. showPicture() sets
 * the buttons, the counter and the source, and once the picture is complete fitPicture() sizes the
 * window to it. The window starts hidden, and keeps its place in the list while it is closed.
 */
#include "engine/exercises/widgets/ImageGallery.h"

#include "engine/exercises/widgets/WidgetLooks.h"

#include <algorithm>

using namespace runtime;

namespace engine {

// The scroller takes 8 of each at the left and top, which leaves 44 at the right and 37 at the
// bottom for the buttons.
constexpr QSizeF Frame{ 52, 45 }; // around the picture

ImageGallery::ImageGallery(std::vector<ExercisePicture> pictures, bool hasCloseButton)
    : Plate(theme::Paper, theme::Corner, { theme::Hairline })
    , _pictures(std::move(pictures))
{
    addWidgetLooks();
    setVisible(false);
    setFilters({ { .color = theme::rgb(0x000000, 90), .blur = 10, .distance = 3 } });
    moveTo(0, 20);
    resizeTo(300, 300);

    auto scroller = make<Scroller>(Qt::Horizontal | Qt::Vertical);
    scroller->wish({ .left = 8, .right = Frame.width() - 8, .top = 8, .bottom = Frame.height() - 8 });
    scroller->setContent(_loader);
    _loader->listen(picture::Complete, this, &ImageGallery::fitPicture);

    listen(pointer::Press, this, &View::bringToFront);

    auto close = make<Button>();
    close->setName("closeButton");
    close->setSkinName("PopupCloseButtonSkin");
    close->wish({ .right = 0, .top = 0 });
    close->setVisible(hasCloseButton);
    close->listen(pointer::Click, this, [this] { dispatch(Close); });

    auto navigator = make<View>();
    navigator->setLayout(row({ .across = Align::Center }));
    navigator->wish({ .bottom = 0, .horizontalCenter = 0 });
    navigator->setVisible(_pictures.size() > 1);
    const auto addButton = [&](const char* name, const char* look, int step) {
        auto button = navigator->make<Button>();
        button->setName(name);
        button->setSkinName(look);
        // A step of -1 becomes the largest std::size_t, and the sum wraps round: from 2 it gives
        // 1. The buttons are disabled at both ends, so the index stays within the list.
        button->listen(pointer::Click, this, [=, this] { showPicture(_index + std::size_t(step)); });
        return button;
    };
    _previous = addButton("prevButton", "PopupPreviousButton", -1);
    _position = navigator->make<Label>(QString(), theme::SmallText);
    _next = addButton("nextButton", "PopupNextButton", 1);
}

void ImageGallery::joinedStage()
{
    Plate::joinedStage();
    parent()->listen(view::Resize, this, &ImageGallery::fitPicture);
}

void ImageGallery::show(bool isShown)
{
    setVisible(isShown);
    if (!isShown)
        return;
    bringToFront();
    showPicture(_index);
}

// The index must be less than the number of pictures, so the list can't be empty here.
void ImageGallery::showPicture(std::size_t index)
{
    _index = index;
    _previous->setEnabled(index > 0);
    _next->setEnabled(index + 1 < _pictures.size());
    _position->setText(QString("%1 / %2").arg(index + 1).arg(_pictures.size()));
    // A source that is already there isn't set again, for instance when the window is reopened.
    if (const auto& source = _pictures[index].source; _loader->source() != source)
        _loader->setSource(source);
}

void ImageGallery::fitPicture()
{
    if (!_loader->picture())
        return;
    const auto size = _loader->picture()->size() + Frame;
    // A picture of 400 x 300 asks for 452 x 345. In a parent of 400 x 320 the room is 400 x 280,
    // so the window gets that size and the picture is scrolled.
    const auto room = parent() ? parent()->size() - QSizeF(0, 40) : size;
    resizeTo(size.boundedTo(room));
}

} // namespace engine
