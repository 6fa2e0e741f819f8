#pragma once

#include "runtime/values/Value.h"

namespace library {

// What the library keeps in the encrypted store: one object of a known class, written in AMF3 and
// packed with raw DEFLATE.
class Kova2Vo {
public:
    virtual ~Kova2Vo() = default;

    QByteArray toByteArray() const { return pack(toValue()); }
    static QByteArray pack(const runtime::Value& object);
    // The object under the name of its class, with its own copy of everything.
    virtual runtime::Value toValue() const = 0;

protected:
    // Undefined when the record is damaged or holds an object of another class.
    static runtime::Value readRecord(const QByteArray& record, const QString& classAlias);
};

} // namespace library
