#pragma once

#include "runtime/components/Component.h"

namespace engine {

// The table of contents. TOGGLE_INDEX { selected: false } asks the screen to close it.
class BookIndex : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "BookIndex" }; }

    void setBookTitle(const QString& title) { }
    const runtime::Value& bookStructure() const { return _bookStructure; }
    void setBookStructure(const runtime::Value& sections)
    {
        _bookStructure = sections;
    } // each with its pages
    const runtime::Value& leftParts() const { return _leftParts; }
    void setLeftParts(const runtime::Value& parts) { _leftParts = parts; } // not yet downloaded

private:
    runtime::Value _bookStructure;
    runtime::Value _leftParts;
};

} // namespace engine
