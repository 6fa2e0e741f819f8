/*
 * Turns clicks in a drop-down list of annotation sets into requests that bubble up from the panel.
 * setData fills the list and the label; choose reports another set straight away, while adding,
 * renaming and removing first pass through a popup or an alert. The buttons in a row bubble the
 * whole set to the list, whose listeners stop that event and start the question. A new, renamed or
 * removed set shows only once setData is called again.
 */
#include "engine/players/sets/AnnotationsPanel.h"

#include "engine/dialogs/CloseAlert.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/players/sets/SetsLooks.h"
#include "runtime/system/PlatformInfo.h"

using namespace runtime;

namespace engine {
namespace {

using Tell = BookApplicationEvent;

// Both the label of the add button and the name a new set gets when the field is left empty.
constexpr auto NewSet = "Nouveau jeu";

// The first set is always there: it can be neither renamed nor removed.
bool isOfUser(const Value& set)
{
    return set["id"].toNumber() != 0;
}

class SetRow : public ListRow {
public:
    SetRow()
    {
        wish({ .minHeight = theme::Touch });
        setLayout(row({ .gap = 0, .padding = { 12, 4, 4, 4 }, .across = Align::Center }));
        _name->wish({ .percentWidth = 100 });
        addButton("renameBtn", "AnnotationPanelEditButtonSkin", "Renommer", Tell::RENAME_ANNOTATION_LIST);
        addButton("deleteBtn", "AnnotationPanelDeleteButtonSkin", "Supprimer", Tell::REMOVE_ANNOTATION_LIST);
        listen(pointer::RollOver, this, [this] { setPointed(true); });
        listen(pointer::RollOut, this, [this] { setPointed(false); });
    }

    void setItem(const Value& set)
    {
        _set = set;
        setName(set["name"].toText());
        _name->setText(name());
        // Whether the buttons show depends on the set as well as on the pointer, so it is worked
        // out again for each set the row receives.
        setPointed(_isPointed);
    }

private:
    void addButton(const char* name, const char* look, const char* help, EventType wanted)
    {
        auto button = make<Button>();
        button->setName(name);
        button->setSkinName(look);
        button->setToolTip(help);
        // _set is read at the click, so a row that was given another set sends the current one.
        button->listen(pointer::Click, this, [this, wanted] { dispatchBubbling(wanted, _set); });
        _buttons.push_back(std::move(button));
    }

    // Fingers point at nothing before they press.
    void setPointed(bool isPointed)
    {
        _isPointed = isPointed;
        // With touch input the buttons show without a pointer, otherwise only in the row under it.
        // The set with id 0 shows none in either case.
        const bool areSeen = isPointed || PlatformInfo::current().takesFingers();
        for (const auto& button : _buttons)
            button->show(areSeen && isOfUser(_set));
    }

    Value _set;
    bool _isPointed = false;
    std::shared_ptr<Label> _name = make<Label>();
    std::vector<std::shared_ptr<Button>> _buttons;
};

} // namespace

AnnotationsPanel::AnnotationsPanel()
{
    addSetsLooks();
    setSkinName("AnnotationsPanelToggleButtonSkin");
    wish({ .percentWidth = 100, .maxWidth = 216 }); // a bar has other things, too

    _dropDown->content().setLayout(column({ .gap = 8, .across = Align::Stretch }));
    _dropDown->setToggle(*this);
    _dropDown->listen(popup::Open, this, [this] { _list->reveal(_list->selectedIndex()); });
    _list->setName("list");
    _list->setSelectable(false); // by itself: a press on a button in a row chooses nothing
    _list->wish({ .width = 320, .maxHeight = 6.5 * theme::Touch });
    _list->listen(pointer::Click, this, &AnnotationsPanel::choose);
    // The row's event has the same type as the finished request. Stopping it here keeps ancestors
    // from taking it for one before a name was typed.
    _list->listen(Tell::RENAME_ANNOTATION_LIST, this, [this](Event& event) {
        event.stopPropagation();
        askForName(event.info()["id"], event.info()["name"].toText());
    });
    _list->listen(Tell::REMOVE_ANNOTATION_LIST, this, [this](Event& event) {
        event.stopPropagation();
        askToRemove(event.info());
    });

    auto add = _dropDown->content().make<Button>(NewSet);
    add->setName("newBtn");
    add->setSkinName("AnnotationsPanelAddButtonSkin");
    add->listen(pointer::Click, this, [this] { askForName({}, QString(NewSet) + "..."); });
    _naming->listen(popup::Close, this, &AnnotationsPanel::named);
}

void AnnotationsPanel::setData(const Value& sets)
{
    _sets = sets;
    // Stays -1 if no set is selected; if several are, the last one wins: flags on 0 and 2 give 2.
    int current = -1;
    for (int index = 0; index < sets.size(); ++index) {
        if (sets.at(index)["selected"].toBool())
            current = index;
    }
    _list->setItems<SetRow>(sets.items());
    _list->setSelectedIndex(current);
    setLabel(sets.at(current)["name"].toText());
}

void AnnotationsPanel::choose(PointerEvent& click)
{
    // A press outside the rows, or on the set already in use, leaves the drop-down open.
    const auto* row = click.targetAs<ListRow>();
    if (!row || row->index() == _list->selectedIndex())
        return;
    const auto set = _sets.at(row->index());
    _list->setSelectedIndex(row->index());
    setLabel(set["name"].toText());
    _dropDown->close(true);
    say(Tell::ANNOTATION_LIST_SELECTION, Value::object({ { "id", set["id"] } }));
}

void AnnotationsPanel::say(EventType type, const Value& info)
{
    dispatch(BookApplicationEvent(type, info, true));
}

// ---- Names

void AnnotationsPanel::askForName(const Value& set, const QString& prompt)
{
    if (_naming->isOpen())
        return; // what is being typed belongs to another set
    // Kept until the popup closes, when named uses it to tell a rename from an addition.
    _named = set;
    _naming->ask(*this, prompt);
}

void AnnotationsPanel::named(const Event& answer)
{
    if (!answer.info()["commit"].toBool())
        return;
    const auto name = answer.info()["data"].toText().trimmed();
    // An empty name, or one of spaces alone, still adds a set, under the default name, but renames
    // nothing.
    if (_named.isNothing())
        say(Tell::ADD_ANNOTATION_LIST, Value::object({ { "name", name.isEmpty() ? NewSet : name } }));
    else if (!name.isEmpty())
        say(Tell::RENAME_ANNOTATION_LIST, Value::object({ { "name", name }, { "id", _named } }));
}

// ---- Removal

void AnnotationsPanel::askToRemove(const Value& set)
{
    _dropDown->close();
    const auto question = std::make_shared<CloseAlert>(
        "Supprimer le jeu « %1 » ? Ses dessins seront effacés sur toutes les pages.", set["name"].toText());
    // The id is copied into the listener, since set is only a reference and the answer comes after
    // this method has returned.
    question->listen(CloseAlert::CONFIRM, this, [this, id = set["id"]] {
        say(Tell::REMOVE_ANNOTATION_LIST, Value::object({ { "id", id } }));
    });
    question->open(*this, true);
}

} // namespace engine
