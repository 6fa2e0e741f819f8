#pragma once

#include "runtime/pictures/PictureView.h"

#include <array>

namespace engine {

// Shows one picture of a list. Its neighbours wait unseen in the same place, read and drawn, so that the next
// one is there at once; no other is kept. Says picture::Complete for the one in view, or picture::Error.
class PictureList : public runtime::View {
public:
    PictureList();

    void setSources(std::vector<runtime::Value> sources);
    void show(int index);

    const std::shared_ptr<runtime::PictureView>& shown() const { return _shown; }

private:
    runtime::PictureView& placeOf(int index) { return *_pictures[std::size_t(index) % _pictures.size()]; }
    void prepare();

    std::vector<runtime::Value> _sources;
    std::array<std::shared_ptr<runtime::PictureView>, 3> _pictures;
    std::shared_ptr<runtime::PictureView> _shown;
    int _index = 0;
};

} // namespace engine
