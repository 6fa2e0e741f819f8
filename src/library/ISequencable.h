#pragma once

#include <QString>

namespace library {

// Who starts sequences. A sequence keeps its caller alive until it ends.
class ISequencable {
public:
    virtual ~ISequencable() = default;
    virtual QString toString() const = 0; // its name in the log
};

} // namespace library
