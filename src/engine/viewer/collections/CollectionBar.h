#pragma once

#include "runtime/components/Component.h"

namespace engine {

// The collections of the book or, without any, the kinds of its resources.
class CollectionBar : public runtime::Component {
public:
    QStringList styleClasses() const override { return { "CollectionBar" }; }

    const runtime::Value& data() const { return _data; }
    void setData(const runtime::Value& rows) { _data = rows; }

private:
    runtime::Value _data;
};

} // namespace engine
