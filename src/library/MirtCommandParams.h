#pragma once

#include "library/Payload.h"

#include <QHash>

namespace library {

class Sequencer;

// The named values that a notification hands to its command.
class MirtCommandParams {
public:
    explicit MirtCommandParams(Sequencer* parentSequencer = nullptr)
        : _parentSequencer(parentSequencer)
    {
    }

    Sequencer* parentSequencer() const { return _parentSequencer; }

    void addParam(const QString& name, const Payload& value) { _params.insert(name, value); }
    Payload getParam(const QString& name) const { return _params.value(name); }

private:
    Sequencer* _parentSequencer;
    QHash<QString, Payload> _params;
};

} // namespace library
