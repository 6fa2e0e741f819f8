#pragma once

#include "engine/exercises/format/ExerciseContent.h"
#include "runtime/components/ToggleGroup.h"

namespace engine {

// A button for each type of words, in its colour. The chosen one says what a stroke marks; with none, strokes
// take colours away.
class ColorBar : public runtime::View {
public:
    ColorBar(const std::vector<MarkerType>& types, QStringList colors);

    QString chosenColor() const; // its name

private:
    QStringList _colors;
    std::vector<std::shared_ptr<runtime::ToggleButton>> _buttons;
    runtime::ToggleGroup _group;
};

} // namespace engine
