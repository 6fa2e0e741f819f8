#pragma once

#include "engine/exercises/format/ExerciseDefaults.h"

namespace engine {

// Reads the files of exercises.
class ExeParser {
public:
    // The folder is an address that ends in "/"; files that an exercise names lie in it.
    ExeParser(ExerciseDefaults defaults, QString folder);

    // None: a kind of exercise that can't be shown.
    std::optional<ExerciseContent> parse(const reading::Xml::Ptr& exercise) const;

private:
    using Xml = reading::Xml;

    QString file(const QString& name) const; // its address; empty when it leads out of the folder
    ExercisePicture picture(const Xml& element) const;
    std::optional<ExercisePopup> popup(const Xml& element) const;
    runtime::Value media(const Xml::Ptr& element) const;

    FillContent fill(const Xml& element, const Xml& exercise) const;
    QcmContent qcm(const Xml& element) const;
    DropdownContent dropdown(const Xml& element) const;
    DragContent drag(const Xml& element) const;
    MatchContent match(const Xml& element) const;
    OrderContent order(const Xml& element) const;
    MarkerContent marker(const Xml& element) const;
    template <std::derived_from<TileObject> Tile>
    Tile readTile(const Xml& element, const StyleOptions& parent) const;

    ExerciseDefaults _defaults;
    QString _folder;
};

} // namespace engine
