#include "engine/requests/PagePlace.h"

#include "runtime/values/Json.h"

#include <cmath>

namespace engine {
namespace {

// At most two decimals. The tiny addend makes up for what a difference of decimal numbers loses.
double cut(double x)
{
    return std::floor(x * 100 + 1e-6) / 100;
}

} // namespace

void placeOnPage(runtime::Value link, const char* pageKey)
{
    auto details = link["details"];
    if (!details.isObject())
        return;

    const auto pages = link["target"];
    const double x = details["x"].toNumber();
    const bool isOnSecond = x >= 100;
    const auto page = pages.at(isOnSecond ? pages.size() - 1 : 0);
    if (page["right"].toBool())
        details.set("x", isOnSecond ? cut(x - 100) : x - 100);

    link.set(pageKey, page["id"]);
    link.set("details", runtime::json::write(details));
    link.remove("target");
}

} // namespace engine
