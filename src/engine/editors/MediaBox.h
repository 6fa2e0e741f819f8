#pragma once

#include "engine/media/crop/ResizableDisplayArea.h"
#include "runtime/components/Label.h"

namespace engine::editors {

// What a resource looks like: its picture, a crop of a page, or the sign of its learning type; whole, as
// large as the room allows. Where there is nothing to see, it says why.
class MediaBox : public runtime::View {
public:
    static inline const runtime::EventType Ready = "ready"; // it can be seen, or never will be

    // As the host answers it: { previewUrl, iconUrl, previewWidth, previewHeight }. None: it isn't in this
    // book.
    void setResource(const runtime::Value& resource);
    bool isReady() const { return _isReady; }
    bool isSign() const { return _isSign; } // of the learning type, in place of a picture
    bool isMissing() const { return _isMissing; }
    QSizeF naturalSize() const; // empty: nothing to see yet

protected:
    void layOut(QSizeF size) override;

private:
    void showPicture(const runtime::Value& source);
    void showCrop(const runtime::Value& crop);
    void say(const QString& reason);
    void finish();
    void askForPixels(QSizeF room);

    std::shared_ptr<runtime::PictureView> _picture;
    std::shared_ptr<ResizableDisplayArea> _crop;
    bool _isReady = false;
    bool _isSign = false;
    bool _isMissing = false;
};

} // namespace engine::editors
