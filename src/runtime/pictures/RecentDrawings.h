#pragma once

#include "runtime/pictures/Drawing.h"

#include <list>

namespace runtime {

// What was drawn last, so that a page just seen is there at once when somebody leafs back. Used by the
// interface thread alone. Its pictures live as long, and are not read again either.
class RecentDrawings {
public:
    static RecentDrawings& shared();

    Drawing find(const Drawing::Plan& plan); // or an empty one
    void keep(const Drawing& drawing);

private:
    static constexpr qsizetype MostBytes = 128 * 1024 * 1024;

    std::list<Drawing> _drawings; // the latest first
    qsizetype _bytes = 0;
};

} // namespace runtime
