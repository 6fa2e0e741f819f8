/*
 * Packs an object for the store and gets it back: AMF3 inside, DEFLATE around it, so reading
 * undoes the two in reverse order.
 */
#include "library/Kova2Vo.h"

#include "library/Logger.h"
#include "runtime/values/Amf3.h"
#include "runtime/values/Deflate.h"

namespace library {

QByteArray Kova2Vo::pack(const runtime::Value& object)
{
    return runtime::deflate::pack(runtime::amf3::write(object));
}

runtime::Value Kova2Vo::readRecord(const QByteArray& record, const QString& classAlias)
{
    const auto bytes = runtime::deflate::unpack(record);
    const auto object = bytes ? runtime::amf3::read(*bytes) : std::nullopt;
    // A readable object of another class is refused and logged just like a damaged record.
    if (object && object->className() == classAlias)
        return *object;
    Logger::getInstance().log(LogLevel::ERROR, "Kova2Vo", { "damaged record", classAlias });
    return {};
}

} // namespace library
