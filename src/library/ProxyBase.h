#pragma once

#include "library/ISequencable.h"
#include "library/Payload.h"
#include "runtime/events/Owner.h"

namespace library {

// Holds data of the library and fetches it from the service.
class ProxyBase : public ISequencable, public runtime::Owner {
public:
    explicit ProxyBase(QString name)
        : _name(std::move(name))
    {
    }

    const QString& name() const { return _name; }
    QString toString() const override { return _name; }

private:
    QString _name;
};

} // namespace library
