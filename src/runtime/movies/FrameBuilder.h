#pragma once

#include "runtime/movies/Dictionary.h"
#include "runtime/movies/Group.h"

namespace runtime::movies {

// Brings what a frame shows into one list of figures, whatever sprites and buttons they lie in.
class FrameBuilder {
public:
    explicit FrameBuilder(Dictionary& dictionary);

    // Sprites have played on for some frames since the list's own last one.
    std::shared_ptr<const Group> build(const DisplayList& list, int played = 0);

private:
    using Iterator = DisplayList::Placements::const_iterator;
    struct Place {
        QTransform toFrame;
        ColorChange change;
        int time; // frames since its list began
        int level = 0;
        int pictures = 0; // within each other, which all are in memory at once
    };

    void add(Group& group, const DisplayList& list, const Place& place);
    Iterator addUpTo(int depth, Group& group, Iterator next, Iterator end, const Place& place);
    void add(Group& group, const Placement& placement, const Place& place);
    void addContent(Group& group, const Placement& placement, const Place& place);

    Dictionary& _dictionary;
};

} // namespace runtime::movies
