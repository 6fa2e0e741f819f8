/*
 * Checks that http::get() stops reading near the given limit, directly and after a redirect, so
 * that a large answer cannot fill the memory.
 */
#include "runtime/system/Http.h"
#include "service/PublisherService.h"

#include <QNetworkReply>
#include <QTest>
#include <gtest/gtest.h>

using namespace runtime;

TEST(Http, ReceivesNoMoreThanThereIsRoomFor)
{
    constexpr qsizetype Mega = 1'000'000;
    service::PublisherService service({});
    service.start();
    service.faults().set("/large",
        { .instead = service::Response{ .body = QByteArray(20 * Mega, 'x') }, .bytesPerSecond = 30 * Mega });
    service.faults().set(
        "/moved", { .instead = service::Response::redirect((service.address() + "/large").toLatin1()) });
    for (const char* path : { "/large", "/moved" }) {
        auto* reply = http::get(service.address() + path, Mega);
        EXPECT_TRUE(QTest::qWaitFor([&] { return reply->bytesAvailable() >= Mega; })) << path;
        // 20 MB at 30 MB per second take about 0.67 seconds. The bound of 10 MB leaves room for
        // other buffers.
        QTest::qWait(900); // enough for all of it
        EXPECT_LT(reply->bytesAvailable(), 10 * Mega) << path;
        delete reply;
    }
}
