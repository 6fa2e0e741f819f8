#pragma once

#include "runtime/components/Label.h"

namespace engine {

// Says something over the whole of the view it is added to, until its user hears CONFIRM and takes it away.
class CustomAlert : public runtime::View {
public:
    inline static const runtime::EventType CONFIRM = "confirm";

    CustomAlert();

    const QString& text() const;
    void setText(const QString& text);
};

} // namespace engine
