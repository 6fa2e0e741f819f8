/*
 * Shows classes and pupils in one drop-down list with two levels: showClasses lists the classrooms
 * followed by the pupils outside them, openClass the pupils of one class. Both go through
 * showRows, which keeps _rows in step with the list, so that the index of a clicked row finds its
 * data. choosePupil remembers the pupil and asks for his work. setData starts over and may open a
 * class or choose a pupil by itself, from the preselected ids.
 */
#include "engine/players/users/UsersPanel.h"

#include "engine/events/BookApplicationEvent.h"
#include "runtime/components/Icon.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double ListWidth = 280;

// A pupil is known by his first_name; a row without that key counts as a class.
bool isClass(const Value& row)
{
    return !row.has("first_name");
}

// Pupils can be chosen, classes only if they have any: an empty one is faded and ignores clicks.
bool canBeChosen(const Value& row)
{
    return !isClass(row) || row["users"].size() > 0;
}

class UserRow : public ListRow {
public:
    UserRow()
    {
        wish({ .minHeight = theme::Touch });
        setLayout(row({ .padding = { 12, 4, 12, 4 }, .across = Align::Center }));
        _name->wish({ .percentWidth = 100 });
    }
    void setItem(const Value& item)
    {
        _name->setText(item[isClass(item) ? "name" : "first_name"].toText());
        _arrow->show(isClass(item) && canBeChosen(item));
        setAlpha(canBeChosen(item) ? 1 : 0.4);
    }

private:
    std::shared_ptr<Label> _name = make<Label>();
    std::shared_ptr<Icon> _arrow = make<Icon>("next", 16, theme::SecondaryText);
};

void addLooks()
{
    once([] {
        auto back = looks::onPaper("UsersListBackButtonSkin", "back");
        back.layers.front().fill = theme::rgb(0, 38);
        looks::add({ looks::onBar("UsersPanelToggleButtonSkin", "people"), back });
    });
}

} // namespace

UsersPanel::UsersPanel()
{
    addLooks();
    setSkinName("UsersPanelToggleButtonSkin");
    setToolTip("Travaux des élèves");

    auto& content = _dropDown->content();
    content.setLayout(column({ .gap = 8, .across = Align::Stretch }));
    _dropDown->setToggle(*this);
    auto head = content.make<View>();
    head->setLayout(row({ .gap = 8, .padding = { 12, 0, 0, 0 }, .across = Align::Center }));
    head->wish({ .minHeight = theme::Touch, .maxWidth = ListWidth }); // however long the name of a class
    _back = head->make<Button>();
    _back->setName("backButton");
    _back->setSkinName("UsersListBackButtonSkin");
    _back->listen(pointer::Click, this, &UsersPanel::showClasses);
    _title = head->make<Label>("", theme::BodyText, theme::SecondaryText);
    _title->wish({ .percentWidth = 100 });

    _list = content.make<List>();
    _list->setName("list");
    _list->setSelectable(false); // by itself: a class opens every time
    _list->wish({ .width = ListWidth, .maxHeight = 6.5 * theme::Touch });
    _list->listen(pointer::Click, this, &UsersPanel::choose);
}

void UsersPanel::setData(const Value& users)
{
    // Equal data is ignored, which keeps the chosen pupil and the open class.
    if (users == _users)
        return;
    _users = users;
    _chosen = {};
    showClasses();
    dispatch("dataChange");
    if (!users.has("preselectedClass"))
        return;
    _dropDown->open(*this);
    // The row found may also be a pupil outside the classes, since _rows holds both here. An empty
    // class isn't opened.
    if (const auto chosen = takePreselected("preselectedClass", _rows); canBeChosen(chosen))
        isClass(chosen) ? openClass(chosen) : choosePupil(chosen);
}

// The first row with that id, or nothing. It counts once.
Value UsersPanel::takePreselected(const char* key, const Value& rows)
{
    const auto id = _users[key];
    // Removed even if no row matches, so that a later visit to a class doesn't choose the pupil
    // again.
    _users.remove(key);
    const auto& items = rows.items();
    const auto found
        = std::find_if(items.begin(), items.end(), [&](const Value& row) { return row["id"].isSameId(id); });
    return found == items.end() ? Value() : *found;
}

void UsersPanel::showClasses()
{
    // A copy, so that adding the pupils leaves the classrooms in _users as they are.
    auto rows = _users["classrooms"].items();
    const auto pupils = _users["students"].items();
    rows.insert(rows.end(), pupils.begin(), pupils.end());
    showRows(Value::list(rows), "Classe virtuelle");
    _back->show(false);
}

void UsersPanel::openClass(const Value& chosen)
{
    showRows(chosen["users"], chosen["name"].toText());
    _back->show(true);
    if (const auto pupil = takePreselected("preselectedUser", _rows); pupil.isObject())
        choosePupil(pupil);
}

void UsersPanel::showRows(const Value& rows, const QString& title)
{
    _rows = rows;
    _title->setText(title);
    _list->setItems<UserRow>(rows.items());
    markChosen();
}

void UsersPanel::choose(const PointerEvent& click)
{
    const auto* row = click.targetAs<ListRow>();
    if (!row)
        return;
    // Held by value, because openClass replaces _rows.
    const auto chosen = _rows.at(row->index());
    if (!canBeChosen(chosen))
        return;
    isClass(chosen) ? openClass(chosen) : choosePupil(chosen);
}

void UsersPanel::choosePupil(const Value& pupil)
{
    // A second tap on the same pupil asks for nothing; after chooseNobody it asks again.
    if (pupil["id"].isSameId(_chosen["id"]))
        return;
    // Set before the event goes out, because WorkView reads chosen() while it handles it.
    _chosen = pupil;
    markChosen();
    dispatch(BookApplicationEvent(BookApplicationEvent::VC_USER_DATA_REQUEST,
        Value::object({ { "user_id", _chosen["id"] }, { "resource_code", _users["resource_code"] } }), true));
}

void UsersPanel::chooseNobody()
{
    _chosen = {};
    markChosen();
}

void UsersPanel::markChosen()
{
    const auto& rows = _rows.items();
    // Classes are passed over, so that one with the same id as the pupil isn't marked. In the
    // order class, class, chosen pupil the result is 2; if he isn't in view, -1 clears the mark.
    const auto place = std::find_if(rows.begin(), rows.end(),
        [this](const Value& row) { return !isClass(row) && row["id"].isSameId(_chosen["id"]); });
    _list->setSelectedIndex(place == rows.end() ? -1 : int(place - rows.begin()));
}

} // namespace engine
