/*
 * Keeps a button's label and the list in its popup on the same entry of _items. Selecting by
 * index, by text or by a new set of items runs through setSelectedIndex() and sends nothing; Close
 * comes only from choose(), after a click in the list. An owner can therefore mirror a state here
 * without hearing its own change.
 */
#include "engine/board/editor/CustomDropDown.h"

#include "engine/board/editor/EditorLooks.h"

using namespace runtime;

namespace engine {
namespace {

class TextRow : public ListRow {
public:
    TextRow()
    {
        setLayout(row({ .padding = { 12, 10, 12, 10 } }));
        wish({ .minHeight = theme::Touch });
    }
    void setItem(const QString& text) { _label->setText(text); }

private:
    std::shared_ptr<Label> _label = make<Label>();
};

} // namespace

CustomDropDown::CustomDropDown()
{
    addEditorLooks();
    setSkinName("CusttomDropDownButton");
    _list->wish({ .width = 96, .maxHeight = 6.5 * theme::Touch });
    _list->listen(pointer::Click, this, &CustomDropDown::choose);
    _popup->setToggle(*this);
    _popup->listen(popup::Open, this, [this] { _list->reveal(selectedIndex()); });
}

void CustomDropDown::setDataProvider(QStringList items)
{
    _items = std::move(items);
    _list->setItems<TextRow>(_items);
    // An index into the old texts means nothing for the new ones. With -1, value() gives an empty
    // string and the label empties.
    setSelectedIndex(-1);
}

void CustomDropDown::setSelectedIndex(int index)
{
    _list->setSelectedIndex(index);
    setLabel(selectedItem());
}

void CustomDropDown::setSelectedItem(const QString& item)
{
    const auto isSame = [&](const QString& other) {
        return other.compare(item, Qt::CaseInsensitive) == 0;
    };
    const auto found = std::find_if(_items.begin(), _items.end(), isSame);
    setSelectedIndex(found == _items.end() ? -1 : int(found - _items.begin()));
}

void CustomDropDown::choose()
{
    _popup->close(true);
    setLabel(selectedItem());
    dispatch(Close);
}

} // namespace engine
