/*
 * Fetches a text over HTTP and answers once the reply has finished: onText() gets the body, a
 * failure goes out as FAILED.
 */
#include "library/TextDelegate.h"

#include "runtime/system/Http.h"

#include <QNetworkReply>

namespace library {

TextDelegate::~TextDelegate()
{
    // Null as long as load() hasn't run.
    if (_network)
        runtime::http::drop(_network, _listener);
}

void TextDelegate::load(const QUrl& address)
{
    _network = runtime::http::get(address);
    QObject::connect(_network, &QNetworkReply::finished, &_listener, [this] { onFinished(); });
}

void TextDelegate::onFinished()
{
    if (runtime::http::isSuccess(*_network))
        onText(_network->readAll());
    else
        answer(DelegateEvent::FAILED, runtime::http::failureText(*_network));
}

} // namespace library
