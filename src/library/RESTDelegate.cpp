#include "library/RESTDelegate.h"

#include "library/Logger.h"
#include "runtime/events/FrameClock.h"
#include "runtime/values/Json.h"

#include <QUrl>

#include <algorithm>

namespace library {

namespace {
// Marks that an address may hold as they are; within an argument "/", "?" and "#" would end its segment.
const QByteArray ArgumentMarks = ";,:@&=+$!*'()";
const QByteArray AddressMarks = ArgumentMarks + "/?#%";

QByteArray encoded(const QString& text, const QByteArray& marks)
{
    return QUrl::toPercentEncoding(text, marks);
}

// As the log may show it. The account's id alone opens its list of books.
Request withoutSecrets(const Request& request)
{
    static const QStringList secrets{ "login", "pwd", "uid_user" };
    Request shown(request.name());
    for (const auto& [name, type, value] : request.parameterList())
        shown.addParameter(name, type, secrets.contains(name) ? runtime::Value("***") : value);
    return shown;
}
} // namespace

std::optional<QByteArray> RESTDelegate::address(const QString& serviceUrl, const Request& request)
{
    auto address = encoded(serviceUrl, AddressMarks) + '/' + encoded(request.name(), AddressMarks) + '/';
    for (const auto& parameter : request.parameterList()) {
        const auto value = parameter.value.toText();
        if (value == "." || value == "..") // on its way it would be taken as a step in the path
            return std::nullopt;
        address += encoded(value, ArgumentMarks) + '/';
    }
    return address;
}

void RESTDelegate::callService(const Request& request)
{
    const auto target = address(_serviceUrl, request);
    if (!target) {
        runtime::FrameClock::instance().callLater(
            *this, [this] { answer(DelegateEvent::FAILED, "an argument that cannot be sent"); });
        return;
    }
    Logger::getInstance().log(
        LogLevel::DEBUG, "RESTDelegate", { *address(_serviceUrl, withoutSecrets(request)) });
    load(QUrl::fromEncoded(*target));
}

void RESTDelegate::onText(const QByteArray& text)
{
    if (const auto parsed = runtime::json::parse(QByteArrayView(text)))
        answer(DelegateEvent::SUCCESS, *parsed);
    else
        answer(DelegateEvent::FAILED, "parse error");
}

} // namespace library
