#pragma once

#include "library/IDelegate.h"

#include <QObject>
#include <QUrl>

class QNetworkReply;

namespace library {

// Fetches a text from the web: the name of the request is its address. Serves one request.
class TextDelegate : public IDelegate {
public:
    ~TextDelegate() override;

    void callService(const Request& request) override { load(QUrl(request.name())); }

protected:
    void load(const QUrl& address);
    virtual void onText(const QByteArray& text) { answer(DelegateEvent::SUCCESS, QString::fromUtf8(text)); }
    void answer(runtime::EventType type, runtime::Value data)
    {
        dispatch(DelegateEvent(type, std::move(data)));
    }

private:
    void onFinished();

    QNetworkReply* _network = nullptr;
    QObject _listener; // hears the network
};

} // namespace library
