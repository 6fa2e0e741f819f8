#pragma once

#include <QString>

#include <memory>

namespace reader {

// What the reader host asks of the device: which system it runs. Read once, from runtime::PlatformInfo.
class DeviceUtil {
public:
    static constexpr auto WIN = "win";
    static constexpr auto MAC = "mac";
    static constexpr auto IOS = "iOS";
    static constexpr auto ANDROID = "android";

    static DeviceUtil& getInstance();
    static void dispose(); // the next getInstance() reads anew

    const QString& deviceType() const { return _deviceType; } // one of the four above
    const QString& deviceOS() const { return _deviceOS; } // with its version

private:
    DeviceUtil();

    static std::unique_ptr<DeviceUtil> _instance;

    QString _deviceType;
    QString _deviceOS;
};

} // namespace reader
