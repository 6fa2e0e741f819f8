#pragma once

#include "runtime/components/List.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/popups/Callout.h"

namespace engine {

// A button that shows one of several texts and offers the others in a list.
class CustomDropDown : public runtime::ToggleButton {
public:
    static inline const runtime::EventType Close
        = "close"; // after a choice in the list, also of the same text

    CustomDropDown();

    void setDataProvider(QStringList items);
    int selectedIndex() const { return _list->selectedIndex(); } // -1: none, and an empty label
    void setSelectedIndex(int index);
    QString selectedItem() const { return _items.value(selectedIndex()); }
    void setSelectedItem(const QString& item); // whatever its letters' case; none for an unknown one

private:
    void choose();

    QStringList _items;
    std::shared_ptr<runtime::Callout> _popup = std::make_shared<runtime::Callout>();
    std::shared_ptr<runtime::List> _list = _popup->content().make<runtime::List>();
};

} // namespace engine
