/*
 * Loads pages from a local HTTP server into a WebPaneBridge and checks what passes between page
 * and application. A page calls by moving to a call address whose path is a message in JSON and
 * base64; the application calls back through the doCall that the page defines. The callbacks
 * "echo" and "note" both write their arguments as JSON into heard, where the tests compare them.
 * SetUp starts the server before an address is built from its port, and open() puts a page in
 * place, loads it and waits for LOADED.
 */
#include "runtime/system/Files.h"
#include "runtime/system/Settings.h"
#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"
#include "runtime/web/WebPaneBridge.h"
#include "service/HttpServer.h"

#include "EngineTest.h"

#include <QDir>
#include <QTest>

#include <gmock/gmock.h>

#include <csignal>
#include <unistd.h>

using namespace runtime;
using tests::waitFor;

namespace {

// What a page needs to speak with the application; the calls that it gets it gives back as "echo".
constexpr char Protocol[] = R"(<meta charset="utf-8"><script>
const text = (message) => btoa(unescape(encodeURIComponent(JSON.stringify(message))));
const send = (message) => location.href = "http://call.tessaro.example/" + text(message);
const call = (method, ...args) => send({ method, arguments: args });
window.WebPaneBridge = { doCall(text) {
    const { method, arguments: args, callBack } = JSON.parse(atob(text));
    call("echo", method, ...args);
    if (callBack)
        send({ method: callBack, arguments: ["the answer"] });
} };
</script>)";

// Reads the list that Linux keeps for one thread, here the main one: 42 gives
// /proc/42/task/42/children. A file that can't be opened gives an empty result.
std::vector<int> childrenOf(int process)
{
    QFile file(QString("/proc/%1/task/%1/children").arg(process));
    std::vector<int> children;
    if (file.open(QFile::ReadOnly)) {
        for (const auto& id : file.readAll().simplified().split(' '))
            children.push_back(id.toInt());
    }
    // Without children the text is empty, yet splitting it gives one empty part, which toInt()
    // turns into 0. To kill() a 0 would mean the test's own process group.
    std::erase(children, 0);
    return children;
}

// With the real engine, and pages from a server.
class Bridge : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(_server.start());
        stage->openWindow("Test");
        bridge->fillParent();
        // Pages come from /page, outside this path, and are still heard if the host matches;
        // "localhost" reaches the same server but counts as another.
        bridge->setTrustedServer(address("/classes/"));
        for (const auto* name : { "echo", "note" })
            bridge->addCallback(name, [this](const Value::Arguments& arguments) {
                heard.push_back(json::write(Value::list(arguments)).toStdString());
                return Value();
            });
        stage->update();
    }

    QString address(const QString& path, const char* host = "127.0.0.1") const
    {
        return QString("http://%1:%2%3").arg(host).arg(_server.port()).arg(path);
    }

    // Answers whether it is there.
    bool open(const QByteArray& page, const char* host = "127.0.0.1", int status = 200)
    {
        // Has to be set before the load, as the server answers every path with the page of that
        // moment.
        _page = { .status = status, .type = "text/html", .body = page };
        std::optional<bool> isThere;
        // Declared after isThere and so destroyed before it, as the callback registered under this
        // owner writes to that local.
        const Owner listener;
        bridge->listen(
            WebPaneBridge::LOADED, &listener, [&](Event& event) { isThere = event.info().toBool(); });
        bridge->load(address("/page", host));
        // Silence until the limit fails the test here, and the page then counts as not there.
        EXPECT_TRUE(waitFor([&] { return isThere.has_value(); }));
        return isThere.value_or(false);
    }
    // Compares the newest message alone, so it suits one that nothing follows: another that came
    // between two polls would hide it.
    bool hears(const std::string& last)
    {
        return waitFor([&] { return !heard.empty() && heard.back() == last; });
    }

    // Comes before the bridge, whose initializer already needs the stage.
    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<WebPaneBridge> bridge = stage->content().make<WebPaneBridge>();
    std::vector<std::string> heard;

private:
    service::HttpServer _server{ [this](const service::Request&) {
        return service::HttpServer::Answer{ _page, {} };
    } };
    service::Response _page;
};

} // namespace

// Five entries are due: three notes and two answers to "took". The answer false is passed on,
// while the empty Value of "note" brings no call of "never"; the unknown method and the unreadable
// message leave no trace.
TEST_F(Bridge, carriesCallsBothWaysAlsoOfAPageThatStillLoads)
{
    bridge->addCallback("title", [](const Value::Arguments&) { return Value("Été"); });
    bridge->addCallback("false", [](const Value::Arguments&) { return Value(false); });
    open(QByteArray(Protocol) + R"(<script>
        call("note", "é", 1);
        send({ method: "title", arguments: [], callBack: "took" });
        send({ method: "false", arguments: [], callBack: "took" });
        send({ method: "note", arguments: [2], callBack: "never" });
        call("unknown");
        location.href = "http://call.tessaro.example/nonsense";
    </script><script>call("note", "the rest")</script>)");
    EXPECT_TRUE(waitFor([&] { return heard.size() == 5; }));
    // The notes stand first, even the one from the later script block: answers reach the page
    // after what it sent while loading.
    EXPECT_THAT(heard,
        testing::ElementsAre(
            R"(["é",1])", "[2]", R"(["the rest"])", R"(["took","Été"])", R"(["took",false])"));

    std::string answer;
    bridge->call("ask",
        [&](const Value::Arguments& given) {
            answer = given.at(0).toText().toStdString();
            return Value();
        },
        { "où ?" });
    EXPECT_TRUE(waitFor([&] { return !answer.empty(); }));
    EXPECT_EQ(answer, "the answer");
    // Needs no wait of its own, as doCall sends the echo before the answer that was just awaited.
    EXPECT_EQ(heard.back(), R"(["ask","où ?"])");
}

TEST_F(Bridge, putsLongMessagesTogetherWithinLimits)
{
    // The message has 52 characters in base64, cut at 5 and 20, and its parts arrive as 0, 2, 1.
    // Counts of 0 and 100000 yield nothing. Afterwards "a" can be used anew, and twenty unfinished
    // messages don't keep "b" from arriving. The question marks of "c" put a slash into the
    // base64, which would split the path if it weren't encoded.
    open(QByteArray(Protocol) + R"(<script>
        const part = (id, number, count, text) =>
            location.href = "http://call-part.tessaro.example/" + [id, number, count, text].join("/");
        const long = text({ method: "note", arguments: ["long".repeat(500000).length] });
        part("a", 0, 3, long.slice(0, 5));
        part("a", 2, 3, long.slice(20));
        part("none", 0, 0, long);
        part("many", 0, 100000, long);
        part("a", 1, 3, long.slice(5, 20));
        part("a", 0, 1, long);
        for (let id = 0; id < 20; ++id)
            part("lost" + id, 0, 2, "x");
        part("b", 0, 1, long);
        part("c", 0, 1, encodeURIComponent(text({ method: "note", arguments: ["????"] })));
    </script>)");
    EXPECT_TRUE(waitFor([&] { return heard.size() == 4; }));
    // The third entry is that of "b", after the unfinished ones.
    EXPECT_EQ(heard[2], "[2000000]");
    EXPECT_EQ(heard.back(), R"(["????"])");
}

TEST_F(Bridge, speaksOnlyWithTheTrustedServer)
{
    open(QByteArray(Protocol) + "<script>call('note', 'from elsewhere')</script>", "localhost");
    // Starts as true, so that the wait ends only with an answer of false, although this page does
    // define a WebPaneBridge.
    bool isBridged = true;
    bridge->askIfBridged([&](bool isThere) { isBridged = isThere; });
    EXPECT_TRUE(waitFor([&] { return !isBridged; }));
    bridge->call("secret");

    open(QByteArray(Protocol) + "<script>call('note', 'from the server')</script>");
    EXPECT_TRUE(hears(R"(["from the server"])"));
    // The page would echo "secret" if the call had been kept for it, and that would make a second
    // entry.
    EXPECT_EQ(heard.size(), 1);

    // A class declared in a script is no property of window, so the bridge has to find it by its
    // bare name.
    open("<script>class WebPaneBridge { static doCall() { } }</script>");
    bridge->askIfBridged([&](bool isThere) { isBridged = isThere; });
    EXPECT_TRUE(waitFor([&] { return isBridged; }));
}

TEST_F(Bridge, tellsWhetherThePageIsThere)
{
    EXPECT_TRUE(open("<p>the page"));
    EXPECT_FALSE(open("<p>an apology", "127.0.0.1", 503));
    EXPECT_FALSE(open("", "127.0.0.1", 404));
    EXPECT_FALSE(open("<p>nobody is there", "no-such-host.example"));
    EXPECT_TRUE(open("<p>the page again"));

    // Stays empty until the event comes, and an empty optional doesn't equal false, so the wait
    // below can't end early.
    std::optional<bool> isThere; // once its process is gone
    bridge->listen(
        WebPaneBridge::LOADED, stage.get(), [&](Event& event) { isThere = event.info().toBool(); });
    // Goes two levels down and kills the grandchildren, leaving the direct children alone.
    for (const int zygote : childrenOf(getpid())) {
        for (const int page : childrenOf(zygote))
            ::kill(page, SIGKILL);
    }
    EXPECT_TRUE(waitFor([&] { return isThere == false; }));
}

TEST_F(Bridge, keepsThePageWhoseLinksWantAWindow)
{
    // The tap hides the link and reports 200 ms later. If the link replaced the page, its timer
    // would go with it and nothing would be heard.
    open(QByteArray(Protocol) + R"(<a href="/elsewhere" target="_blank" style="position:fixed;inset:0"></a>
        <script>onclick = (tap) => {
            tap.target.hidden = true;
            setTimeout(() => call("note", "still here"), 200);
        }</script>)");
    EXPECT_TRUE(waitFor([&] { // pages don't hear the first taps
        QTest::mouseClick(stage->window()->childAt(200, 150), Qt::LeftButton);
        return !heard.empty();
    }));
}

TEST_F(Bridge, mayTakeItsViewAway)
{
    // Drops the view and the test's own reference while the bridge is still handling the call,
    // which then has an answer for "closed" and no page to give it to.
    bridge->addCallback("close", [this](const Value::Arguments&) {
        stage->content().removeChildren();
        bridge.reset();
        return Value(true);
    });
    open(QByteArray(Protocol) + R"(<script>onload = () =>
        setTimeout(() => send({ method: "close", arguments: [], callBack: "closed" }), 50)</script>)");
    EXPECT_TRUE(waitFor([&] { return !bridge; }));
}

TEST_F(Bridge, servesOwnPagesFromTheirFolderAloneAndToNoWebPage)
{
    const QDir data(applicationFolder() + "/data");
    // Each run of such a script adds one x, so the text tells how many were loaded.
    const auto script = [&](const QString& name) {
        QDir().mkpath(QFileInfo(data.filePath(name)).path());
        EXPECT_TRUE(writeFile(data.filePath(name), "window.found = (window.found ?? '') + 'x'"));
    };
    script("www/parts/one.js");
    script("outside.js");
    writeFile(data.filePath("www/page.html"), R"(
        <script src="parts/one.js"></script>
        <script src="applink:/../outside.js"></script>
        <script src="applink:/%2E%2E/outside.js"></script>
        <script src="applink:/%2E%2E%2Foutside.js"></script>
        <script>
            WebPaneBridge.deviceReady(() =>
                WebPaneBridge.call("note", null, found, WebPaneBridge.getFilePath("jsfile:/parts/one.js")));
        </script>)");

    open(QByteArray(Protocol) + R"(<script src="applink:/parts/one.js"></script><script>
        call("note", window.found ?? "nothing");
        location.href = "applink:/page.html";
    </script>)");
    // A single x means that parts/one.js ran and none of the three spellings of the parent folder
    // led to outside.js. The null isn't among the arguments that arrive.
    EXPECT_TRUE(hears(R"(["x","applink:/parts/one.js"])"));
    // The served page couldn't load the script from the folder, though it could move on to the
    // page there.
    EXPECT_EQ(heard.front(), R"(["nothing"])");

    // The files lie in the application's own folder, which no temporary directory clears away;
    // failed EXPECTs still let the test get here.
    QFile::remove(data.filePath("outside.js"));
    QDir(data.filePath("www")).removeRecursively();
}
