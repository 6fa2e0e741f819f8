/*
 * Keeps three picture views and gives the picture at index the place index % 3, so the one in view
 * and its two neighbours never share a place. show() brings a place into view; once it has drawn
 * or failed, prepare() fills the other two.
 */
#include "engine/media/gallery/PictureList.h"

#include <algorithm>

using namespace runtime;

namespace engine {

PictureList::PictureList()
{
    for (auto& place : _pictures) {
        place = make<PictureView>();
        place->fillParent();
        place->setVisible(false);
        place->listen(picture::Complete, this, [this, &place] {
            if (place == _shown)
                dispatch(picture::Complete);
        });
        place->listen(picture::Drawn, this, &PictureList::prepare);
        place->listen(picture::Error, this, [this, &place] {
            // Equal addresses are emptied along with it; show() then reports the error without
            // loading.
            std::ranges::replace(_sources, Value(place->source()), Value()); // nobody tries it again
            if (place == _shown)
                dispatch(picture::Error);
            prepare();
        });
    }
    _shown = _pictures[0];
}

void PictureList::setSources(std::vector<Value> sources)
{
    _sources = std::move(sources);
    for (const auto& place : _pictures)
        place->setSource({});
}

void PictureList::show(int index)
{
    _index = index;
    _shown->setVisible(false);
    // Going from 4 to 5 keeps places 1 and 2; only place 0 changes, from picture 3 to 6.
    _shown = _pictures[std::size_t(index) % _pictures.size()];
    _shown->setVisible(true);
    const auto& source = _sources[std::size_t(index)];
    // A place filled ahead isn't loaded again.
    if (_shown->source() != source)
        _shown->setSource(source);
    else
        prepare();
    if (!source.isTruthy())
        dispatch(picture::Error);
}

// Once the one in view is there, or can't be.
void PictureList::prepare()
{
    for (const int neighbour : { _index + 1, _index - 1 }) {
        if (neighbour < 0 || neighbour >= int(_sources.size()))
            continue;
        auto& place = placeOf(neighbour);
        if (place.source() != _sources[std::size_t(neighbour)])
            place.setSource(_sources[std::size_t(neighbour)]);
    }
}

} // namespace engine
