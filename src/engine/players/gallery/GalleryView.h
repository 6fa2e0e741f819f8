#pragma once

#include "engine/media/gallery/GalleryPlayer.h"
#include "engine/players/frame/WindowView.h"

namespace engine {

// The pictures that the gallery's document names, from its own folder.
class GalleryView : public WindowView {
public:
    runtime::SkinPart<GalleryPlayer> galleryPlayer{ *this, "galleryPlayer", runtime::Need::Required };

    GalleryView();
    QStringList styleClasses() const override { return { "GalleryView" }; }
    void dispose() override;

protected:
    void showData() override;

private:
    std::shared_ptr<runtime::Owner> _reading; // of the document
};

} // namespace engine
