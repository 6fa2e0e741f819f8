#pragma once

#include "engine/media/gallery/PictureList.h"
#include "runtime/components/Scroller.h"
#include "runtime/components/ToggleButton.h"

namespace engine {

// Leafs through pictures, each fitted or in its own size, with a caption that can be hidden.
class GalleryPlayer : public runtime::Component {
public:
    struct Picture {
        runtime::Value source; // an address
        QString caption; // or none
    };

    runtime::SkinPart<PictureList> loader{ *this, "loader", runtime::Need::Required };
    runtime::SkinPart<runtime::Scroller> scroller{ *this, "scroller", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> prevButton{ *this, "prevButton", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> nextButton{ *this, "nextButton", runtime::Need::Required };
    runtime::SkinPart<runtime::Label> navigatorLabel{ *this, "navigatorLabel", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> captionButton{ *this, "captionButton", runtime::Need::Required };
    runtime::SkinPart<runtime::View> captionGroup{ *this, "captionGroup", runtime::Need::Required };
    runtime::SkinPart<runtime::Label> captionLabel{ *this, "captionLabel", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> resizeButton{ *this, "resizeButton", runtime::Need::Required };
    runtime::SkinPart<runtime::View> missingLabel{ *this, "missingLabel", runtime::Need::Required };

    GalleryPlayer();
    QStringList styleClasses() const override { return { "GalleryPlayer" }; }

    void setData(std::vector<Picture> pictures); // shows the first
    void resize(); // the picture's room, whenever the picture or the player's size is another
    void dispose();

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;

private:
    void turn(int step);
    void showCaption();
    void showMiddle();

    std::vector<Picture> _pictures;
    int _index = 0;
    bool _hasTurned = false;
};

} // namespace engine
