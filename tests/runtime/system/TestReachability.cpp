/*
 * Checks what Reachability concludes from the answers of a local server, how long an asker waits,
 * and what a change of network does to connections. In the fixture, ask() sets the server's next
 * behaviour and sends the question, and wait() runs the event loop until the answer is in. The
 * FrameClock is held meanwhile, so that a test moves the time limit itself with step(), whereas
 * the server's delays run in real time.
 */
#include "runtime/system/Http.h"
#include "runtime/system/Reachability.h"
#include "service/PublisherService.h"
#include "support/OwnNetwork.h"

#include <QNetworkReply>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using namespace std::chrono_literals;

namespace {

class ReachabilityTest : public testing::Test {
protected:
    struct Service : service::PublisherService {
        Service()
            : PublisherService({})
        {
            start();
        }
    };

    ReachabilityTest()
    {
        // The first answer is awaited before the clock is held, so that the tests start from a
        // settled state.
        EXPECT_TRUE(QTest::qWaitFor([this] { return reachability.hasAnswered(); }));
        FrameClock::instance().hold();
    }
    ~ReachabilityTest() override { FrameClock::instance().release(); }

    void ask(const service::Fault& fault) // of the next answer
    {
        // Forgets the earlier answer, which wait() would otherwise return at once.
        answer.reset();
        service.faults().set("/", fault);
        reachability.askAgain(asker, [this](bool isOnline) { answer = isOnline; });
    }
    std::optional<bool> wait()
    {
        // Gives up after Qt's default of five seconds; the result is then empty and equals neither
        // true nor false.
        QTest::qWaitFor([this] { return answer.has_value(); });
        return answer;
    }
    static service::Fault says(int status) { return { .instead = service::Response::ofStatus(status) }; }

    // Declared before reachability, which takes its address: members are built in this order.
    Service service;
    Reachability reachability{ service.address() };
    Owner asker;
    std::optional<bool> answer;
};

TEST_F(ReachabilityTest, AnyAnswerOfTheServerItselfShowsThatItIsThere)
{
    // Of these only 503 counts as absence; a 404 or 403 still comes from a server that is there.
    for (const auto& [status, isThere] :
        { std::pair(200, true), std::pair(503, false), std::pair(404, true), std::pair(403, true) }) {
        ask(says(status));
        EXPECT_EQ(wait(), isThere) << status;
    }
}

TEST_F(ReachabilityTest, WhoAsksWaitsForThreeSecondsAtMost)
{
    ask(says(503));
    EXPECT_EQ(wait(), false);
    ask({ .delay = 300ms });
    // 2900 ms are not enough, and the next 100 ms complete the three seconds and bring the answer
    // false.
    FrameClock::instance().step(2900ms);
    EXPECT_FALSE(answer);
    FrameClock::instance().step(100ms);
    EXPECT_EQ(answer, false);
    EXPECT_TRUE(QTest::qWaitFor([this] { return reachability.isOnline(); })) << "a late answer counts, too";

    ask(says(503));
    EXPECT_EQ(wait(), false);
    ask({ .delay = 1min });
    QTest::qWait(100);
    // Each tap comes a second later and asks anew. With the step after the loop, three seconds
    // have passed since the first question, so later ones must not restart the limit.
    for (int tap = 0; tap < 2; ++tap) {
        FrameClock::instance().step(1000ms);
        ask({ .delay = 1min });
    }
    EXPECT_FALSE(answer);
    FrameClock::instance().step(1000ms);
    EXPECT_EQ(answer, false) << "who taps again and again waits no longer";
    ask(says(200));
    EXPECT_EQ(wait(), true) << "nobody waits for what was silent before";
}

TEST(Reachability, AnotherNetworkGetsConnectionsOfItsOwn)
{
    const tests::OwnNetwork network;
    if (!network.isThere())
        GTEST_SKIP() << "needs the right to make a network";
    ASSERT_TRUE(network.setUp(true));

    // Each connection answers once, and is silent then, as if its network had gone.
    QTcpServer server;
    QByteArray asked;
    QObject::connect(&server, &QTcpServer::newConnection, &server, [&] {
        auto* line = server.nextPendingConnection();
        const auto answer = [&asked, line] {
            asked = line->readAll();
            line->write("HTTP/1.1 200 OK\r\nSet-Cookie: who=anna\r\nContent-Length: 0\r\n\r\n");
        };
        // Only the first request on a connection is answered, so a second answer needs a new
        // connection.
        QObject::connect(line, &QIODevice::readyRead, line, answer, Qt::SingleShotConnection);
    });
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    Reachability reachability(QString("http://127.0.0.1:%1/").arg(server.serverPort()));
    int answers = 0;
    reachability.listen(Reachability::CHANGE, &reachability, [&] { ++answers; });
    ASSERT_TRUE(QTest::qWaitFor([&] { return answers == 1; }));

    service::PublisherService service({});
    service.start();
    // 400,000 bytes at 200,000 per second take two seconds, so the download is still running when
    // the network changes.
    service.faults().set("/large",
        { .instead = service::Response{ .body = QByteArray(400'000, 'x') }, .bytesPerSecond = 200'000 });
    const std::unique_ptr<QNetworkReply> download(http::get(service.address() + "/large"));
    // A new address counts as a change of network and makes Reachability ask again.
    ASSERT_TRUE(network.addAddress());
    EXPECT_TRUE(QTest::qWaitFor([&] { return answers == 2; }));
    // The cookie came over the first connection and must go out on the second: connections are
    // renewed, cookies are kept.
    EXPECT_TRUE(asked.contains("Cookie: who=anna")) << asked.toStdString();
    EXPECT_FALSE(download->isFinished());
    EXPECT_TRUE(QTest::qWaitFor([&] { return download->isFinished(); }));
    EXPECT_EQ(download->readAll().size(), 400'000) << "what was under way goes on";
}

} // namespace
