#pragma once

#include "runtime/components/States.h"

namespace engine {

// Asks for a confirmation over the whole of the view it is added to. Whoever shows it adds it, listens to it
// and takes it away.
class CloseAlert : public runtime::View {
public:
    inline static const runtime::EventType CONFIRM = "confirm";
    inline static const runtime::EventType CANCEL = "cancel";

    CloseAlert();

    void setQuestion(const QString& question);
    // Once confirmed, it says "Fermeture en cours" and offers nothing more.
    void setClosesApplication(bool closes);
};

} // namespace engine
