#pragma once

#include "runtime/pictures/PictureLoader.h"
#include "runtime/pictures/PictureSurface.h"

namespace runtime {

namespace picture {
inline const EventType Complete = "complete"; // loaded: its size is known
inline const EventType Error = "error"; // can't be loaded; info is the reason
} // namespace picture

// Loads a picture and shows it.
class PictureView : public PictureSurface {
public:
    explicit PictureView(const Value& source = {});

    // The bytes of a file, or an address: of the web, of a file, or a plain path. The picture shown before
    // goes at once. Nothing, or an empty text, leaves the view empty and reports nothing.
    void setSource(const Value& source);
    const Value& source() const { return _source; }
    // No more of a photograph is read, which saves memory where many are shown small. When it needs more than
    // before, it is read again, and what is shown stays meanwhile.
    void setMostPixels(qint64 pixels);

private:
    using PictureSurface::setPicture; // comes from the source
    void load();

    Value _source;
    qint64 _mostPixels = Picture::AllPixels;
    PictureLoader _loader;
};

} // namespace runtime
