/*
 * Shows a section's picture, centred and scaled to its room, and spreads the loading over several
 * frames. setAsset() clears the old picture and puts this view in a queue that all of them share.
 * A frame callback takes views from the queue and calls load(), which asks for the file. When the
 * picture is complete, fit() places it and its frame.
 */
#include "engine/viewer/index/SectionPicture.h"

#include "engine/events/FileRequest.h"

#include <QElapsedTimer>

#include <deque>

using namespace runtime;

namespace engine {

// Loads as many pictures a frame as leave time for the rest of it.
class PictureTurns : public Owner {
public:
    static void add(SectionPicture& picture)
    {
        static const auto turns = std::make_shared<PictureTurns>();
        turns->_waiting.push_back(picture.self<SectionPicture>());
        // Just the first one in an empty queue starts the callback; with more waiting it is
        // already under way.
        if (turns->_waiting.size() == 1)
            FrameClock::instance().animate(*turns, [](FrameClock::Milliseconds) { return turns->run(); });
    }

private:
    static constexpr int MostTime = 4; // milliseconds

    bool run()
    {
        QElapsedTimer time;
        // The time is looked at before each picture, so a slow one can exceed the limit. An entry
        // leaves the queue after its load(), so that an add() from within finds the queue filled
        // and starts no second callback.
        for (time.start(); !_waiting.empty() && time.elapsed() < MostTime; _waiting.pop_front()) {
            if (const auto picture = _waiting.front().lock())
                picture->load();
        }
        return !_waiting.empty();
    }

    std::deque<std::weak_ptr<SectionPicture>> _waiting;
};

SectionPicture::SectionPicture(QSizeF room)
{
    wish({ .width = room.width(), .height = room.height() });
    _picture->setName("img");
    _picture->listen(picture::Complete, this, &SectionPicture::fit);
    _frame = make<Plate>(Fill(), Corners(), Border{ theme::Hairline });
    _placeholder = make<Plate>(theme::Backdrop, theme::Corner);
    _placeholder->setName("noImg");
    _placeholder->fillParent();
    _text = _placeholder->make<Label>(QString(), theme::SmallText, theme::SecondaryText);
    _text->setAlign(Qt::AlignCenter);
    _text->setMaxLines(0);
    _text->fillParent();
}

void SectionPicture::setPlaceholder(bool isShown, const QString& text)
{
    _placeholder->setVisible(isShown);
    _text->setText(text);
}

void SectionPicture::setAsset(const Value& asset)
{
    _asset = asset;
    _picture->setSource({});
    _frame->setVisible(false);
    // A second asset before the turn replaces the first without a second entry: A, then B, loads B
    // alone.
    if (!asset.isNothing() && !std::exchange(_isWaiting, true))
        PictureTurns::add(*this);
}

void SectionPicture::load()
{
    _isWaiting = false;
    if (_asset.isNothing())
        return;
    requestFile(*this, "asset", _asset, [this](const Value& source) { _picture->setSource(source); });
}

void SectionPicture::fit()
{
    const auto natural = _picture->picture()->size();
    // In a room of 100 by 50, a picture of 200 by 200 gets the factor 0.25: it becomes 50 by 50
    // and lies at (25, 0).
    const auto factor = std::min({ 1.0, width() / natural.width(), height() / natural.height() });
    const auto size = natural * factor;
    const QPointF corner((width() - size.width()) / 2, (height() - size.height()) / 2);
    for (View* view : { static_cast<View*>(_picture.get()), static_cast<View*>(_frame.get()) }) {
        view->resizeTo(size);
        view->moveTo(corner);
    }
    _frame->setVisible(true);
}

} // namespace engine
