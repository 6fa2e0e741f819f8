#pragma once

#include "engine/exercises/format/ExerciseContent.h"

namespace engine {

// What a book says of all its exercises: looks, tolerance, settings, and filters, which are settings for
// exercises of some kinds only.
class ExerciseDefaults {
public:
    explicit ExerciseDefaults(reading::Xml::Ptr document = nullptr); // none: all as built in

    StyleOptions style(const QString& kind) const; // the name of the activity's element
    StyleOptions targetStyle() const; // of what tiles are dragged onto
    ItemOptions options(const QString& kind) const;
    FillOptions fillOptions() const;
    DragOptions dragOptions() const;
    QString specialChars() const;
    bool showFirstSolution() const { return _showFirstSolution; }

    // The settings for an exercise with these activities and names of styles, before its own.
    RoleSettings settings(const std::vector<ActivityContent>& activities, const QString& styles) const;

private:
    reading::Xml& element(const QString& name) const; // of that name, or an empty one

    reading::Xml::Ptr _document;
    RoleSettings _settings;
    bool _showFirstSolution = false;
};

} // namespace engine
