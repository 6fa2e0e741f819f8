#pragma once

#include "runtime/system/FileDialog.h"

#include <QRectF>

namespace runtime {

// The pictures and films that were taken with the device, on those that keep them apart from files. Where
// there is no such library, the user chooses in the folder of pictures.
class PictureLibrary : public DeviceService<PictureLibrary> {
public:
    struct Medium {
        QString kind; // "image", "video" or whatever else the device has
        QString file; // can be read from now on
    };
    using Chosen = std::function<void(const Medium& medium)>;
    // Where on the stage the library opens: of that size, pointing to the anchor.
    struct Bubble {
        QRectF anchor;
        QSizeF size;
    };

    virtual ~PictureLibrary() = default;

    // Nobody is called when the user cancels, or once the owner is gone.
    virtual void choose(const Owner& owner, const Bubble& bubble, const Chosen& chosen);
};

} // namespace runtime
