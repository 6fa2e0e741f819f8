/*
 * Makes a toggle row for each speaker and flips that speaker's flag when the row is clicked, then
 * tells listeners whose flag changed and to what.
 */
#include "engine/media/player/SpeakersList.h"

using namespace runtime;

namespace engine {

SpeakersList::SpeakersList(const QString& rowSkin, Pressed pressed)
    : _rowSkin(rowSkin)
    , _pressed(pressed)
{
    setLayout(column({ .gap = 0, .across = Align::Stretch }));
}

void SpeakersList::setSpeakers(std::vector<Speaker> speakers)
{
    _speakers = std::move(speakers);
    removeChildren();
    for (auto& speaker : _speakers) {
        auto row = make<ToggleButton>(speaker.name);
        row->setSkinName(_rowSkin);
        row->setSelected(isPressed(speaker));
        // The handler keeps a reference into _speakers, so the vector must not grow or be replaced
        // without rebuilding the rows.
        row->listen(pointer::Click, this, [this, &speaker, row = row.get()] {
            speaker.selected = !speaker.selected;
            row->setSelected(isPressed(speaker));
            dispatch(Change, Value::object({ { "name", speaker.name }, { "selected", speaker.selected } }));
        });
    }
}

} // namespace engine
