#include "library/TextDelegate.h"

#include "library/Http.h"

#include <QNetworkReply>

namespace library {

TextDelegate::~TextDelegate()
{
    if (_network)
        http::drop(_network, _listener);
}

void TextDelegate::load(const QUrl& address)
{
    _network = http::get(address);
    QObject::connect(_network, &QNetworkReply::finished, &_listener, [this] { onFinished(); });
}

void TextDelegate::onFinished()
{
    if (http::isSuccess(*_network))
        onText(_network->readAll());
    else
        answer(DelegateEvent::FAILED, http::failureText(*_network));
}

} // namespace library
