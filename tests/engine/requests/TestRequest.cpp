/*
 * Tries what the requests have in common: asking the host, walking a list, reading a document,
 * waiting for a callback and handing back a result. Three small requests do one of these each, and
 * a controller collects the finished results as text. The tests then watch the order of the
 * questions, who is still heard when answers come late, and how long a waiting request lives. For
 * the latter a fixture keeps the callbacks and calls them when the test wants.
 */
#include "ScriptedHost.h"

#include "engine/requests/Request.h"

#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace engine {
namespace {

using runtime::Value;

// Asks for the rows of a list one after the other and adds up what it hears.
class SumRequest : public Request {
    // The sum is shared because the functions below are kept and called after start() may have
    // returned. Each answer calls next(), so the next question is asked only then, and the last
    // function hands back the sum.
    void start() override
    {
        const auto sum = std::make_shared<double>(0);
        const auto step = [=, this](const Value& item, const Next& next) {
            ask(Ask::RESOURCE_REQUEST, { { "resource", item } }, [=](const Value& answer) {
                *sum += answer.toNumber();
                // Without this call the walk would stop at the item and the request would never
                // finish.
                next();
            });
        };
        forEach(request(), step, [=, this] { finish(*sum); });
    }
};

// Reads a file and tells the name of its root.
class RootRequest : public Request {
    void start() override
    {
        // A document that can't be read arrives as a null pointer and is still answered, with
        // "none".
        readXml(request(), [this](const Xml::Ptr& root) { finish(root ? root->name() : "none"); });
    }
};

// Waits for the host to call back.
class WaitingRequest : public Request {
    void start() override
    {
        // The callback travels to the host as a value among the arguments, and the request stays
        // open until it is called.
        ask(Ask::RESOURCE_REQUEST, { { "callback", callback() } }, [this](const Value& row) { finish(row); });
    }
};

class Controller : public RequestController {
public:
    void setRequestResponce(ITabroRequest& request) override
    {
        // One entry for each request handed back, in the order of the answers, so a second answer
        // would show as another entry.
        results << runtime::json::write(request.data());
    }

    QStringList results;
};

TEST(Request, AsksOneQuestionAfterTheOtherAndIsHandedBackOnce)
{
    ScriptedHost host;
    // Different powers of ten show in the sum which answers were heard: 1 + 10 + 100 is 111.
    host.script("RESOURCE_REQUEST", { "1", "10", "100" });
    Controller controller;
    runRequests(*host.mediator, controller);

    controller.registerRequest<SumRequest>(parsed("[7, 8, 9]"));

    EXPECT_THAT(host.asked,
        testing::ElementsAre("RESOURCE_REQUEST {\"resource\":7}", "RESOURCE_REQUEST {\"resource\":8}",
            "RESOURCE_REQUEST {\"resource\":9}"));
    EXPECT_EQ(controller.results, QStringList("111"));
    // A finished request leaves the mediator, which otherwise would keep it.
    EXPECT_TRUE(host.mediator->children().empty());
}

TEST(Request, ANullAnswerEndsTheWalk)
{
    ScriptedHost host;
    host.script("RESOURCE_REQUEST", { "1", "null", "100" });
    // The second answer is null. The result is then null too, not the 1 added up so far, and item
    // 9 is never asked for.
    EXPECT_EQ(host.run<SumRequest>(parsed("[7, 8, 9]")), "null");
    EXPECT_EQ(host.asked.size(), 2);
}

TEST(Request, ALongListDoesNotNest)
{
    ScriptedHost host;
    host.script("RESOURCE_REQUEST", { "1" });
    // One scripted answer serves each of the 50,000 questions and comes at once. If every step ran
    // inside the one before, the calls would nest as deep as the list is long and could exhaust
    // the stack.
    EXPECT_EQ(host.run<SumRequest>(Value::list(std::vector<Value>(50'000, 3))), "50000");
}

// A host that answers when the test says so.
class WaitingRequests : public testing::Test {
protected:
    WaitingRequests()
    {
        // Keeps the callback instead of answering, in the order of the questions: the first
        // request has index 0.
        host.root->listen("RESOURCE_REQUEST", host.root.get(),
            [this](runtime::Event& event) { callbacks.push_back(event.info()["callback"]); });
    }

    ScriptedHost host;
    std::vector<Value> callbacks;
};

TEST_F(WaitingRequests, OnlyTheNewestIsHeardWhereItReplacesOthers)
{
    Controller controller;
    runRequests(*host.mediator, controller);
    controller.registerRequest<WaitingRequest>();
    controller.replaceRequest<WaitingRequest>();
    controller.replaceRequest<WaitingRequest>();
    ASSERT_EQ(callbacks.size(), 3);
    // Answered from the newest to the oldest. 2 is heard, and 1 is not, as its request was
    // replaced. 0 is heard because it was registered, and replacing leaves such requests alone.
    for (const int late : { 2, 1, 0 })
        callbacks[std::size_t(late)].call({ late });
    EXPECT_EQ(controller.results, QStringList({ "2", "0" }));

    // A replacement also works when the one before has already been answered.
    controller.replaceRequest<WaitingRequest>();
    callbacks.back().call({ 3 });
    EXPECT_EQ(controller.results.last(), "3");
}

TEST_F(WaitingRequests, AnswerNobodyWhenTheirControllerHasGone)
{
    auto controller = std::make_unique<Controller>();
    runRequests(*host.mediator, *controller);
    controller->registerRequest<WaitingRequest>();
    // The request is still waiting when its controller goes. The late answer must not reach the
    // deleted controller, and the request has to leave the mediator all the same.
    controller.reset();
    callbacks.front().call({ 1 });
    EXPECT_TRUE(host.mediator->children().empty());
}

TEST_F(WaitingRequests, GoWithTheirMediator)
{
    auto request = std::make_shared<WaitingRequest>();
    // Watches the request without keeping it alive.
    const std::weak_ptr<Request> watched = request;
    runRequest(*host.mediator, request, [](auto&) { FAIL() << "nobody is there any more"; });
    // From here on only the mediator keeps the request.
    request.reset();
    ASSERT_FALSE(watched.expired());

    // The mediator is taken out of the tree before it is deleted, and its waiting request must go
    // with it.
    host.root->remove(host.mediator.get());
    host.mediator.reset();
    EXPECT_TRUE(watched.expired());
    // The callback outlives the request and can still be called, but nothing may happen.
    callbacks.front().call({ 5 });
}

TEST(Request, ReadsDocumentsFromBytesAndLaterFromAnAddress)
{
    QTemporaryDir folder;
    // The file is closed at the end of the function, so its text is on the disk before the address
    // is used.
    const auto write = [&](const char* name, const char* text) {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(text) >= 0);
        return Value("file://" + file.fileName());
    };
    // Bytes, a null and addresses. The name "a 100%.xml" stands in its address as it is, with the
    // space and the percent sign, and must be found like that. Whatever can't be read, be it
    // damaged, no document or not there, gives "none".
    const struct {
        Value file;
        const char* root;
    } cases[] = {
        { QByteArray("<données/>"), "\"données\"" },
        { QByteArray("<open>"), "\"none\"" },
        { nullptr, "\"none\"" },
        { write("a 100%.xml", "<saved/>"), "\"saved\"" },
        { write("b.xml", "no document"), "\"none\"" },
        { "file:///nowhere.xml", "\"none\"" },
    };
    for (const auto& [file, root] : cases) {
        ScriptedHost host;
        // Only the addresses are texts, and these are read later: right after the start the
        // request is still running. Bytes and null are answered at once.
        EXPECT_EQ(host.run<RootRequest>(file), file.isText() ? "running" : root);
        EXPECT_EQ(host.await<RootRequest>(file), root);
    }
}

} // namespace
} // namespace engine
