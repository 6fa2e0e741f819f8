#pragma once

#include "runtime/components/ToggleButton.h"

namespace engine {

struct Speaker {
    QString name;
    bool selected = true; // heard
};

// Who speaks in a medium, a row each: a tap mutes a speaker, or lets him be heard again.
class SpeakersList : public runtime::View {
public:
    static inline const runtime::EventType Change = "selectionChange"; // by the user; info: name and selected

    enum class Pressed { Heard, Muted }; // which rows look pressed: a tick hears, a dimmed name is muted
    SpeakersList(const QString& rowSkin, Pressed pressed);

    const std::vector<Speaker>& speakers() const { return _speakers; }
    void setSpeakers(std::vector<Speaker> speakers);

private:
    bool isPressed(const Speaker& speaker) const { return speaker.selected == (_pressed == Pressed::Heard); }

    QString _rowSkin;
    Pressed _pressed;
    std::vector<Speaker> _speakers;
};

} // namespace engine
