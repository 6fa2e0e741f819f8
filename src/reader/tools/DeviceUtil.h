#pragma once

#include "books/Singleton.h"

#include <QString>

namespace reader {

// What the reader host asks of the device: which system it runs. Read once, from runtime::PlatformInfo.
class DeviceUtil : public books::Singleton<DeviceUtil> {
public:
    static constexpr auto WIN = "win";
    static constexpr auto MAC = "mac";
    static constexpr auto IOS = "iOS";
    static constexpr auto ANDROID = "android";

    const QString& deviceType() const { return _deviceType; } // one of the four above
    const QString& deviceOS() const { return _deviceOS; } // with its version

private:
    friend Singleton;
    DeviceUtil();

    QString _deviceType;
    QString _deviceOS;
};

} // namespace reader
