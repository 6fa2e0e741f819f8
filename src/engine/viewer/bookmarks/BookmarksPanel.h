#pragma once

#include "runtime/components/Component.h"

namespace engine {

// The bookmarks of the book. It hides itself when one is chosen.
class BookmarksPanel : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "BookmarksPanel" }; }

    void setData(const runtime::Value& pages) { }
};

} // namespace engine
