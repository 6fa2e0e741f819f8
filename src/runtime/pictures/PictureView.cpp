/*
 * Ties a source to its loader: a new source cancels the load under way, clears the picture and
 * begins again.
 */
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
    load();
}

void PictureView::setMostPixels(qint64 pixels)
{
    // With a source, 500 after 1000 changes nothing; without one, a lower limit is taken too, for
    // the next source.
    if (_source.isTruthy() && pixels <= _mostPixels)
        return;
    _mostPixels = pixels;
    load();
}

void PictureView::load()
{
    if (!_source.isTruthy())
        return;
    const auto loaded = [this](const auto& picture, const auto& error) {
        // A picture already shown isn't set again, but Complete is still sent.
        if (picture != this->picture())
            setPicture(picture);
        picture ? dispatch(picture::Complete) : dispatch(picture::Error, error);
    };
    if (const auto known = _loader.load(_source, loaded, _mostPixels))
        setPicture(known);
}

} // namespace runtime
