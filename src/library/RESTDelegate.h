#pragma once

#include "library/TextDelegate.h"

#include <optional>

namespace library {

// Calls an action of the publisher's web service: the arguments are segments of the address, the answer
// is JSON. One delegate serves one request.
class RESTDelegate : public TextDelegate {
public:
    explicit RESTDelegate(QString serviceUrl)
        : _serviceUrl(std::move(serviceUrl))
    {
    }

    void callService(const Request& request) override;

    // Percent-encoded. None when an argument would lead to another place than its own segment.
    static std::optional<QByteArray> address(const QString& serviceUrl, const Request& request);

protected:
    void onText(const QByteArray& text) override;

private:
    QString _serviceUrl;
};

} // namespace library
