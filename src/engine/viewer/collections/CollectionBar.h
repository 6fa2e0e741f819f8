#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/List.h"

namespace engine {

// The collections of the book or, without any, the kinds of its resources. A tap on a collection plays it;
// everything else opens the panel of resources, filtered.
class CollectionBar : public runtime::Component {
public:
    runtime::SkinPart<runtime::Button> resourcesBtn{ *this, "resourcesBtn" };
    runtime::SkinPart<runtime::Button> favoritesBtn{ *this, "favoritesBtn" };
    runtime::SkinPart<runtime::List> list{ *this, "list" };

    CollectionBar();
    QStringList styleClasses() const override { return { "CollectionBar" }; }

    const runtime::Value& data() const { return _data; }
    void setData(const runtime::Value& rows);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;

private:
    void choose(runtime::Event& change);
    void openResources(const runtime::Value& filter);

    runtime::Value _data;
    std::vector<runtime::Value> _rows; // in their order on the bar
    bool _isDataNew = false;
};

} // namespace engine
