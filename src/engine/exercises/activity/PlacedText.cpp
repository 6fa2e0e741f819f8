#include "engine/exercises/activity/PlacedText.h"

namespace engine {

std::vector<PlacedText::Place> PlacedText::places() const
{
    std::vector<Place> places;
    const auto toThis = stageTransform().inverted();
    for (const auto& label : _labels) {
        const auto fromLabel = label->stageTransform() * toThis;
        for (const auto& [id, place] : label->inlineBoxes())
            places.push_back({ id, fromLabel.mapRect(place) });
    }
    for (const auto& [id, view] : _views)
        places.push_back({ id, (view->stageTransform() * toThis).mapRect(view->box()) });
    return places;
}

QRectF PlacedText::wordsOf(const QString& itemId) const
{
    const auto words = _words.value(itemId);
    if (!words)
        return {};
    const QRectF area({ 0, 0 }, words->size().boundedTo({ words->preferredSize().width(), words->height() }));
    return (words->stageTransform() * stageTransform().inverted()).mapRect(area);
}

runtime::TextSpan PlacedText::box(const QString& itemId, QSizeF usual) const
{
    return { .text = {}, .box = runtime::InlineBox{ itemId, sizeFor(itemId, usual) } };
}

std::shared_ptr<runtime::View> PlacedText::makePlace(
    runtime::View& parent, const QString& itemId, QSizeF usual)
{
    auto view = parent.make<runtime::View>();
    const auto size = sizeFor(itemId, usual);
    view->wish({ .width = size.width(), .height = size.height() });
    _views.emplace_back(itemId, view);
    return view;
}

QSizeF PlacedText::sizeFor(const QString& itemId, QSizeF usual) const
{
    const auto needed = _roomFor ? _roomFor(itemId) : QSizeF();
    return { needed.width() > 0 ? needed.width() : usual.width(),
        needed.height() > 0 ? needed.height() : usual.height() };
}

} // namespace engine
