#pragma once

#include "engine/dialogs/Alert.h"

namespace engine {

// Says something over everything, until the user has taken note.
class CustomAlert : public Alert {
public:
    inline static const runtime::EventType CONFIRM = "confirm"; // whichever way it went

    explicit CustomAlert(const QString& text);
};

} // namespace engine
