#pragma once

#include "engine/panel/MultiSelectionList.h"
#include "runtime/components/Button.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/text/RichLabel.h"

namespace engine::panel {

// A collection with all that it holds. Others that are opened meanwhile, as those among its own resources,
// take its place, and the button leads back to it.
class CollectionPlayer : public runtime::Component {
public:
    // Another collection is in view: its row. Its resources are awaited.
    static inline const runtime::EventType Shown = "collectionShown";
    static inline const runtime::EventType Close = "close"; // there is none to go back to

    runtime::SkinPart<runtime::Button> closeButton{ *this, "closeButton", runtime::Need::Required };
    runtime::SkinPart<MultiSelectionList> collectionList{ *this, "collectionList", runtime::Need::Required };
    runtime::SkinPart<runtime::RichLabel> titleLabel{ *this, "titleLabel", runtime::Need::Required };
    runtime::SkinPart<runtime::RichLabel> descriptionLabel{ *this, "descriptionLabel",
        runtime::Need::Required };
    runtime::SkinPart<runtime::PictureView> image{ *this, "image" };

    CollectionPlayer();
    QStringList styleClasses() const override { return { "panel.CollectionPlayer" }; }

    void setCollectionData(const runtime::Value& collection);
    void setResourceList(const runtime::Value& rows); // null: it is empty

protected:
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override;

private:
    void show(const runtime::Value& collection);
    void loadDetails();
    void setPicture(const runtime::Value& source);
    void goBack();

    runtime::Value _collection;
    std::vector<runtime::Value> _history; // the last one at the end
    runtime::Value _picture;
    bool _isEmpty = true;
};

} // namespace engine::panel
