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

    // The next answer, from whatever the server does from here on.
    std::optional<bool> next(const service::Fault& fault)
    {
        service.faults().clear();
        service.faults().set("/", fault);
        std::optional<bool> answer;
        reachability.askAgain(asker, [&](bool isOnline) { answer = isOnline; });
        QTest::qWaitFor([&] { return answer.has_value(); });
        return answer;
    }

    Service service;
    Reachability reachability{ service.address() };
    Owner asker;
};

TEST_F(ReachabilityTest, AnyAnswerOfTheServerItselfShowsThatItIsThere)
{
    for (const auto& [status, isThere] :
        { std::pair(200, true), std::pair(503, false), std::pair(404, true), std::pair(403, true) })
        EXPECT_EQ(next({ .instead = service::Response::ofStatus(status) }), isThere) << status;
}

TEST_F(ReachabilityTest, WhoAsksWaitsForThreeSecondsAtMost)
{
    EXPECT_EQ(next({ .instead = service::Response::ofStatus(503) }), false);
    QElapsedTimer time;
    time.start();
    EXPECT_EQ(next({ .delay = 3500ms, .times = 1 }), false);
    EXPECT_NEAR(double(time.elapsed()), 3000, 300);
    EXPECT_TRUE(QTest::qWaitFor([&] { return reachability.isOnline(); })) << "a late answer counts as well";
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
        QObject::connect(line, &QIODevice::readyRead, line, answer, Qt::SingleShotConnection);
    });
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    Reachability reachability(QString("http://127.0.0.1:%1/").arg(server.serverPort()));
    int answers = 0;
    reachability.listen(Reachability::CHANGE, &reachability, [&] { ++answers; });
    ASSERT_TRUE(QTest::qWaitFor([&] { return answers == 1; }));

    service::PublisherService service({});
    service.start();
    service.faults().set("/large",
        { .instead = service::Response{ .body = QByteArray(400'000, 'x') }, .bytesPerSecond = 200'000 });
    const std::unique_ptr<QNetworkReply> download(http::get(service.address() + "/large"));
    ASSERT_TRUE(network.addAddress());
    EXPECT_TRUE(QTest::qWaitFor([&] { return answers == 2; }));
    EXPECT_TRUE(asked.contains("Cookie: who=anna")) << asked.toStdString();
    EXPECT_FALSE(download->isFinished());
    EXPECT_TRUE(QTest::qWaitFor([&] { return download->isFinished(); }));
    EXPECT_EQ(download->readAll().size(), 400'000) << "what was under way goes on";
}

} // namespace
