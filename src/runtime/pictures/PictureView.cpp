#include "runtime/pictures/PictureView.h"

namespace runtime {

PictureView::PictureView(const Value& source)
{
    keepDrawings();
    setSource(source);
}

void PictureView::setSource(const Value& source)
{
    _source = source;
    _loader.cancel();
    setPicture(nullptr);
    if (!source.isTruthy())
        return;
    setPicture(_loader.load(source, [this](const auto& picture, const auto& error) {
        if (picture != this->picture())
            setPicture(picture);
        picture ? dispatch(picture::Complete) : dispatch(picture::Error, error);
    }));
}

} // namespace runtime
