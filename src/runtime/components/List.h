#pragma once

#include "runtime/components/Component.h"
#include "runtime/components/PointerDrag.h"
#include "runtime/components/RowPanel.h"
#include "runtime/components/Scroller.h"

#include <typeinfo>

namespace runtime {

namespace list {
// The user selected another row; info is { from, to }, -1 for none, of several rows the ones chosen last.
// Whoever prevents the default keeps what was selected before. Comes before the click of what was pressed in
// the row.
inline const EventType Change = "selectionChange";

enum class Choice {
    One, // by a press
    Optional, // one at most: a tap chooses a row or takes the choice back
    Several, // the same for each row by itself
};
} // namespace list

// A list of items, each drawn by a row of a class of yours, that scrolls and keeps its place when it gets
// new items. A grid is a list whose rows stand side by side.
//
//     list->setItems<BookRow>(books);              // each BookRow gets setItem(book)
//     list->setForm({ .across = 4, .gap = 16 });   // a grid of four columns
//     list->listen(list::Change, this, &Shelf::open);
class List : public Component {
public:
    SkinPart<View> dataGroup{ *this, "dataGroup", Need::Required }; // where the rows go

    List();
    QStringList styleClasses() const override { return { "List" }; }

    template <class Row, class Items>
    void setItems(Items items)
    {
        const auto shared = std::make_shared<const Items>(std::move(items));
        setRows({ .count = int(shared->size()),
            .make = [](const QString&) { return std::make_shared<Row>(); },
            .fill = [shared](View& row,
                        int index) { static_cast<Row&>(row).setItem((*shared)[std::size_t(index)]); },
            .kind =
                [](int) {
                    return QString::fromLatin1(typeid(Row).name());
                } });
    }
    void setRows(Rows rows); // for rows of several classes, or items that are made on the way
    void setForm(const ListForm& form);
    void refresh(int index = -1) { _panel->refill(index); } // after an item changed; -1: all

    int count() const { return _panel->count(); }
    int selectedIndex() const; // -1: none
    void setSelectedIndex(int index) { setSelection({ index }); } // sends nothing
    // In the order in which they were chosen.
    const std::vector<int>& selection() const { return _panel->selected(); }
    void setSelection(std::vector<int> indexes); // sends nothing; what isn't there is left out
    void setSelectable(bool selectable) { _isSelectable = selectable; }
    void setChoice(list::Choice choice) { _choice = choice; }
    void reveal(int index);

    std::shared_ptr<View> rowAt(int index) const { return _panel->rowAt(index); } // none: out of sight
    int builtCount() const { return _panel->builtCount(); }
    Scroller& scroller() const { return *_scroller; }

protected:
    void partAdded(const PartSlot& part) override;
    void partRemoved(const PartSlot& part) override;

private:
    void onScroll();
    void onPress(PointerEvent& event);
    void onTap(PointerEvent& event);
    void report(const std::vector<int>& before);

    std::shared_ptr<Scroller> _scroller;
    std::shared_ptr<RowPanel> _panel;
    PointerDrag _press{ *this };
    bool _isSelectable = true;
    list::Choice _choice = list::Choice::One;
};

} // namespace runtime
