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
    return places;
}

runtime::TextSpan PlacedText::box(const QString& itemId, QSizeF usual) const
{
    const auto needed = _roomFor ? _roomFor(itemId) : QSizeF();
    const auto size = QSizeF(needed.width() > 0 ? needed.width() : usual.width(),
        needed.height() > 0 ? needed.height() : usual.height());
    return { .text = {}, .box = runtime::InlineBox{ itemId, size } };
}

} // namespace engine
