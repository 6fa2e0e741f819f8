#pragma once

#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"

namespace engine {

// The look that windows share: a bar with the title and the close button, and below it what the window shows.
//
//     class GalleryViewDefaultSkin : public WindowSkin {
//         void build() override
//         {
//             WindowSkin::build();
//             offer("galleryPlayer", content().make<GalleryPlayer>());
//         }
//     };
class WindowSkin : public runtime::Skin {
public:
    explicit WindowSkin(runtime::Fill ground = runtime::theme::Backdrop);

protected:
    void build() override;
    void layOut(QSizeF size) override;

    runtime::View& content() const { return *_content; } // all the room below the bar
    runtime::View& tools() const { return *_tools; } // in the bar, a row before the close button
    double scaleFactor() const { return _scaleFactor; } // by which the bar has grown on a dense screen

private:
    const runtime::Fill _ground;
    const double _scaleFactor;
    std::shared_ptr<runtime::View> _content;
    std::shared_ptr<runtime::View> _bar;
    std::shared_ptr<runtime::View> _tools;
};

// The close button of a window without a bar, which stands on the corner of what it closes.
runtime::ButtonLook cornerClose(const QString& name);

// Small windows open beside the finger that asked for them.
void placeNearPointer(runtime::View& window);

} // namespace engine
