#include "library/Addresses.h"

#include "library/Logger.h"
#include "runtime/system/Settings.h"

namespace library::Addresses {

namespace {
// Plain HTTP only where the setting spells it out, since passwords travel on these addresses.
QString server(const char* name, const QString& shipped)
{
    auto address = runtime::setting(name, shipped);
    if (!address.contains("://"))
        address.prepend("https://");
    if (address.startsWith("http://"))
        Logger::getInstance().log(LogLevel::WARNING, "Addresses", { name, "is not encrypted" });
    return address;
}
} // namespace

QString service()
{
    return server("TESSARO_SERVICE_URL", "https://service.tessaro.example") + "/plax.php";
}

QString covers()
{
    return server("TESSARO_COVERS_URL", "https://covers.tessaro.example") + "/media/imgArticle";
}

QString probe()
{
    return server("TESSARO_PROBE_URL", "https://www.tessaro.example/");
}

} // namespace library::Addresses
