/*
 * Gives each request a new delegate and leaves the waiting to callService; for a text resource the
 * address travels as the request's name.
 */
#include "library/Sequence.h"

#include "library/RESTDelegate.h"
#include "library/TextDelegate.h"

namespace library {

void Sequence::callRestApi(const Request& request, const QString& serviceUrl, int timeout)
{
    callService(std::make_shared<RESTDelegate>(serviceUrl), request, timeout);
}

void Sequence::loadTextResource(const QString& url, int timeout)
{
    callService(std::make_shared<TextDelegate>(), Request(url), timeout);
}

} // namespace library
