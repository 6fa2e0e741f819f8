#include "service/Faults.h"

#include "service/Envelope.h"

namespace service {

namespace {

using Reader = void (*)(Fault&, const QJsonValue&);

const QHash<QString, Reader> Readers{
    { "status",
        [](Fault& fault, const QJsonValue& value) {
            fault.instead = Response::ofStatus(value.toInt());
        } },
    { "redirect",
        [](Fault& fault, const QJsonValue& value) {
            fault.instead = Response::redirect(value.toString().toUtf8());
        } },
    { "refusal",
        [](Fault& fault, const QJsonValue& value) {
            fault.instead = Fault::refusal(value.toString()).instead;
        } },
    { "signInPage",
        [](Fault& fault, const QJsonValue&) {
            fault.instead = Fault::signInPage().instead;
        } },
    { "delay",
        [](Fault& fault, const QJsonValue& value) {
            fault.delay = std::chrono::milliseconds(value.toInteger());
        } },
    { "stallAfter",
        [](Fault& fault, const QJsonValue& value) {
            fault.stallAfter = value.toInteger();
        } },
    { "cutAfter",
        [](Fault& fault, const QJsonValue& value) {
            fault.cutAfter = value.toInteger();
        } },
    { "wrongLength",
        [](Fault& fault, const QJsonValue& value) {
            fault.wrongLength = value.toInteger();
        } },
    { "bytesPerSecond",
        [](Fault& fault, const QJsonValue& value) {
            fault.bytesPerSecond = value.toInteger();
        } },
    { "times",
        [](Fault& fault, const QJsonValue& value) {
            fault.times = value.toInt();
        } },
};

} // namespace

Fault Fault::signInPage()
{
    return { .instead = Response{ .type = "text/html; charset=utf-8",
                 .body
                 = "<!DOCTYPE html><html><head><title>Connexion au réseau</title></head>"
                   "<body><form><input name=\"login\"><button>Se connecter</button></form></body></html>" } };
}

Fault Fault::refusal(const QString& message)
{
    return { .instead = Response::json(service::refusal(message)) };
}

void Faults::set(const QByteArray& path, Fault fault)
{
    const std::lock_guard lock(_mutex);
    _rules.insert(_rules.begin(), { path, std::move(fault) });
}

bool Faults::set(const QJsonObject& description)
{
    Fault fault;
    for (auto member = description.begin(); member != description.end(); ++member) {
        const auto reader = Readers.find(member.key());
        if (reader != Readers.end())
            (*reader)(fault, member.value());
        else if (member.key() != "path")
            return false;
    }
    if (!description["path"].isString())
        return false;
    set(description["path"].toString().toUtf8(), std::move(fault));
    return true;
}

void Faults::clear()
{
    const std::lock_guard lock(_mutex);
    _rules.clear();
}

Fault Faults::take(const QByteArray& path)
{
    const std::lock_guard lock(_mutex);
    for (auto& rule : _rules) {
        if (!path.startsWith(rule.path) || rule.fault.times == 0)
            continue;
        if (rule.fault.times > 0)
            --rule.fault.times;
        return rule.fault;
    }
    return {};
}

} // namespace service
