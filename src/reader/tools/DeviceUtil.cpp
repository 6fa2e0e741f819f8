/*
 * Sorts the platform's description into one of four device types and a readable system name, both
 * fixed at construction.
 */
#include "reader/tools/DeviceUtil.h"

#include "runtime/system/PlatformInfo.h"

using runtime::PlatformInfo;

namespace reader {
namespace {

QString typeOf(const PlatformInfo& info)
{
    if (info.isIos())
        return DeviceUtil::IOS;
    if (info.isAndroid())
        return DeviceUtil::ANDROID;
    // Whatever is neither a tablet nor a mac counts as WIN, other desktop systems included.
    return info.systemName.contains("mac", Qt::CaseInsensitive) ? DeviceUtil::MAC : DeviceUtil::WIN;
}

// Tablets name their system "iPhone OS 7.1" and "Linux 3.4.0-1234567".
QString systemOf(const PlatformInfo& info)
{
    // "iPhone OS" has nine characters, so "iPhone OS 7.1" becomes "iOS 7.1".
    if (info.isIos())
        return "iOS " + info.systemName.mid(9).trimmed();
    if (info.isAndroid())
        return info.systemName.contains("Linux") ? "android " + info.systemName.mid(13).trimmed() : "android";
    return info.systemName;
}

} // namespace

DeviceUtil::DeviceUtil()
    : _deviceType(typeOf(PlatformInfo::current()))
    , _deviceOS(systemOf(PlatformInfo::current()))
{
}

} // namespace reader
