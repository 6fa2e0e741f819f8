#pragma once

#include "engine/players/sets/AddAnnotationPopup.h"
#include "runtime/components/List.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/popups/Callout.h"

namespace engine {

// The name of the annotation set in which the user works. Opens the list of all of them, to choose one, add
// one, or rename and remove those that the user has made.
//
// It asks for the name or the confirmation by itself and then says what the user wants, by
// ANNOTATION_LIST_SELECTION { id }, ADD_ANNOTATION_LIST { name }, RENAME_ANNOTATION_LIST { name, id } or
// REMOVE_ANNOTATION_LIST { id }. These climb to whoever keeps the sets, and who gives the changed list back.
class AnnotationsPanel : public runtime::ToggleButton {
public:
    AnnotationsPanel();
    void setData(const runtime::Value& sets); // of { id, name, selected }

private:
    void choose(runtime::PointerEvent& click);
    void askForName(const runtime::Value& set, const QString& prompt);
    void named(const runtime::Event& answer);
    void askToRemove(const runtime::Value& set);
    void say(runtime::EventType type, const runtime::Value& info);

    runtime::Value _sets;
    std::shared_ptr<runtime::Callout> _dropDown
        = std::make_shared<runtime::Callout>(runtime::Callout::Side::End);
    std::shared_ptr<runtime::List> _list = _dropDown->content().make<runtime::List>();

    std::shared_ptr<AddAnnotationPopup> _naming = std::make_shared<AddAnnotationPopup>();
    runtime::Value _named; // the set that gets a new name; nothing: a new set
};

} // namespace engine
