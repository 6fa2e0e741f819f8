#pragma once

#include "engine/media/crop/ResizableDisplayArea.h"

namespace engine {

// Pictures and crops side by side on one board, each of which can be moved, cut and scaled.
class Comparatore : public runtime::View {
public:
    static inline const runtime::EventType Close = "close";
    // Also REMOVE_RESOURCE_FROM_COMPARATOR, and COMPARATOR_ITEM_DATA_REQUEST, which somebody above answers.

    Comparatore();

    // [{ resource_id, resource_type_id }], each with the display state that getData() gave, if any.
    void setData(const runtime::Value& list);
    runtime::Value getData() const; // without what couldn't be shown

protected:
    void layOut(QSizeF size) override;

private:
    struct Item {
        runtime::Value entry;
        std::shared_ptr<ResizableDisplayArea> window; // none: its data is on its way
        bool isLoaded = false;
    };
    enum class Layout { Tile, Vertical, Horizontal };

    void addBar();
    void addLayoutButtons();

    void ask(const std::shared_ptr<Item>& item);
    void show(Item& item, const runtime::Value& answer);
    void loaded(Item& item);
    void leaveOut(Item& item);
    void showWhenAllAreThere();

    void layOutItems(Layout layout);
    void select(const Item& item);
    void resetAll();

    const double _scaleFactor;
    std::shared_ptr<runtime::View> _board;
    std::shared_ptr<runtime::Label> _hint; // while nothing lies there
    std::vector<std::shared_ptr<Item>> _items;
};

} // namespace engine
