#pragma once

#include "engine/requests/RequestController.h"
#include "runtime/values/Json.h"

#include <QTest>

#include <gmock/gmock.h>

namespace engine {

// A host that answers from a script and notes what it was asked, for tests in which the order of the
// questions counts. A request runs below its mediator.
class ScriptedHost {
public:
    std::shared_ptr<runtime::View> root = std::make_shared<runtime::View>();
    std::shared_ptr<runtime::View> mediator = root->make<runtime::View>();
    QStringList asked; // "ADD_LINK {"target_id":4}", without callbacks

    // Answers are given in turn, the last one again and again. JSON, or "-" for none.
    void script(const char* question, QStringList answers)
    {
        root->listen(question, root.get(), [=, this](runtime::Event& event) mutable {
            const auto text = answers.size() > 1 ? answers.takeFirst() : answers.value(0);
            asked << QString(question) + ' ' + runtime::json::write(event.info());
            if (text == "-")
                return;
            const auto answer = runtime::json::parse(text).value_or(text);
            const auto callback = event.info()["callback"];
            callback.isFunction() ? void(callback.call({ answer }))
                                  : event.targetAs<Answerable>()->setAnswer("data", answer);
        });
    }

    // The result as JSON; "running" when the request isn't complete.
    template <class R>
    QString run(runtime::Value parameters = nullptr)
    {
        return *start<R>(std::move(parameters));
    }
    // The result of a request that waits for something else than the host.
    template <class R>
    QString await(runtime::Value parameters = nullptr)
    {
        const auto result = start<R>(std::move(parameters));
        EXPECT_TRUE(QTest::qWaitFor([&] { return *result != "running"; }));
        return *result;
    }

private:
    template <class R>
    std::shared_ptr<QString> start(runtime::Value parameters)
    {
        const auto result = std::make_shared<QString>("running");
        const auto request = std::make_shared<R>();
        request->setRequest(std::move(parameters));
        runRequest(
            *mediator, request, [=](ITabroRequest& done) { *result = runtime::json::write(done.data()); });
        return result;
    }
};

inline runtime::Value parsed(const char* json)
{
    return runtime::json::parse(QByteArray(json)).value();
}

} // namespace engine
