/*
 * Holds a list of path rules and hands out, for each answer, the fault of the first rule that
 * fits. Faults come in ready-made or as a JSON object that is translated field by field, and both
 * ways end in the same insertion at the front of the list. Setting, clearing and taking share one
 * mutex.
 */
#include "service/Faults.h"

#include "service/Envelope.h"

namespace service {

Fault Fault::signInPage()
{
    Response page{ .type = "text/html; charset=utf-8" };
    page.body = "<!DOCTYPE html><html><head><title>Connexion au réseau</title></head>"
                "<body><form><input name=\"login\"><button>Se connecter</button></form></body></html>";
    return { .instead = page };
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

bool Faults::set(QJsonObject description)
{
    // Takes the field out of the description, so that what remains at the end is unknown. A value
    // that isn't a number is taken out too and counts as absent.
    const auto number = [&](const char* name) {
        const auto value = description.take(name);
        return value.isDouble() ? std::optional(value.toInteger()) : std::nullopt;
    };
    Fault fault;
    fault.delay = std::chrono::milliseconds(number("delay").value_or(0));
    fault.stallAfter = number("stallAfter");
    fault.cutAfter = number("cutAfter");
    fault.wrongLength = number("wrongLength").value_or(0);
    fault.bytesPerSecond = number("bytesPerSecond").value_or(0);
    fault.times = int(number("times").value_or(-1));

    // A later replacement overwrites an earlier one: with both "status" and "refusal", the refusal
    // is answered.
    if (const auto status = number("status"))
        fault.instead = Response::ofStatus(int(*status));
    if (const auto address = description.take("redirect"); address.isString())
        fault.instead = Response::redirect(address.toString().toUtf8());
    if (const auto message = description.take("refusal"); message.isString())
        fault.instead = Fault::refusal(message.toString()).instead;
    if (description.take("signInPage").toBool())
        fault.instead = Fault::signInPage().instead;

    const auto path = description.take("path").toString().toUtf8();
    if (path.isEmpty() || !description.isEmpty())
        return false; // something is left that nobody knows
    set(path, std::move(fault));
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
        // A used-up rule is passed over, so an older one for the same path comes into force again.
        if (!path.startsWith(rule.path) || rule.fault.times == 0)
            continue;
        // With 2 the rule spoils two answers and is then at 0; a negative count isn't touched and
        // lasts until clear().
        if (rule.fault.times > 0)
            --rule.fault.times;
        return rule.fault;
    }
    return {};
}

} // namespace service
