/*
 * Speaks HTTP to a PublisherService over a bare socket and checks what comes back, down to cut,
 * stalled and wrongly announced answers. Each test starts a service of its own with one product,
 * whose package lies in a temporary folder. Requests go through ask(), which gathers the answer
 * into a Reply. Faults are set either by a request to "/faults" or directly on the service, and
 * then show in the answers to later requests.
 */
#include "service/PublisherService.h"

#include <QHostAddress>
#include <QTcpSocket>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace service;

namespace {

struct Reply {
    QByteArray status;
    QHash<QByteArray, QByteArray> headers;
    QByteArray body;
    bool lineIsOpen = false; // after the whole body, or after half a second without a byte

    // A body that is no JSON gives a value without content, whose fields read as empty texts, so a
    // comparison fails instead of the test breaking off.
    QJsonValue envelope() const { return QJsonDocument::fromJson(body)["WebServiceReturn"]; }
};

// Reads what really comes over the line, as no well-behaved client would show it.
class ServiceTest : public testing::Test {
protected:
    void SetUp() override
    {
        // Makes 2,000,000 bytes. The faults that strike after 70000 bytes need a package longer
        // than that, and the test of the slow line counts on this size.
        writePackage(QByteArray("zarn").repeated(500'000));
        service.setProducts({ product });
        ASSERT_TRUE(service.start());
    }

    static std::vector<Account> accounts()
    {
        auto accounts = sampleAccounts();
        // Slash, plus, space, question mark and accents show whether the parts of a path are split
        // before they are decoded.
        accounts.push_back({ "zoé/b", "a+b é?" });
        return accounts;
    }

    void writePackage(const QByteArray& bytes) const
    {
        QFile file(product.package);
        // Opening for writing empties the file first, so a shorter content leaves nothing of the
        // old one.
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    QByteArray packageBytes() const
    {
        QFile file(product.package);
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    // Sends one request on a new connection and reads until the announced length has come, the
    // line closes or half a second passes without a byte. If nothing comes, status, headers and
    // body stay empty.
    Reply ask(const QByteArray& path, const QByteArray& method = "GET", const QByteArray& body = {})
    {
        QTcpSocket line;
        line.connectToHost(QHostAddress::LocalHost, service.port());
        line.write(method + " " + path + " HTTP/1.1\r\nHost: localhost\r\nContent-Length: "
            + QByteArray::number(body.size()) + "\r\n\r\n" + body);

        QByteArray received;
        const auto head = [&] {
            return received.left(received.indexOf("\r\n\r\n"));
        };
        Reply reply;
        while (line.waitForReadyRead(500)) {
            received += line.readAll();
            if (!received.contains("\r\n\r\n"))
                continue;
            // The headers are read anew from all that has come so far. Only the first colon parts
            // name and value, so a time such as 10:20:30 stays whole, and trimming removes the
            // carriage return.
            reply.headers.clear();
            for (const auto& header : head().split('\n').mid(1))
                reply.headers.insert(
                    header.split(':').first(), header.mid(header.indexOf(':') + 1).trimmed());
            // The blank line that ends the headers takes four bytes.
            reply.body = received.mid(head().size() + 4);
            // The answer to HEAD announces a length but has no body, so waiting for that many
            // bytes would only use up the half second.
            if (method == "HEAD" || reply.body.size() == reply.headers["Content-Length"].toLongLong())
                break;
        }
        reply.status = head().split('\r').first();
        reply.lineIsOpen = line.state() == QAbstractSocket::ConnectedState;
        return reply;
    }

    // The order of these members matters: the product's path is made from the folder, and the
    // service, declared last, is gone before the folder is deleted.
    QTemporaryDir folder;
    Product product{ .uid = "P-1",
        .ean13 = "9790000000018",
        .title = "Géographie 5e",
        .package = folder.filePath("book.zarn"),
        .code = "GEO5",
        .teacherResources = { "corrigé.pdf", "notes.pdf" } };
    PublisherService service{ {}, accounts() };
};

// The package is served under the product's EAN, not under the name of its file.
const QByteArray Package = "/packages/9790000000018.zarn";

} // namespace

TEST_F(ServiceTest, LetsInWhoeverIsKnownAtTheRightAccessList)
{
    struct Case {
        QByteArray arguments;
        QString uid; // empty: refused
    };
    // The fourth case has an encoded slash within the name, and its plus stays a plus, unlike in a
    // form. The last three fail by the wrong list, by a capital letter and by an empty second
    // part.
    for (const auto& [arguments, uid] : std::vector<Case>{
             { "eleve/tessaro/ACL_VUQ/", "U-eleve" },
             { "appareils/tessaro/ACL_VUQ/", "U-appareils" },
             { "professeur/tessaro/ACL_MORTAVE_DRAVELLE/", "U-professeur" },
             { "zo%C3%A9%2Fb/a+b%20%C3%A9%3F/ACL_VUQ/", "U-zoé/b" },
             { "eleve/tessaro/ACL_MORTAVE_DRAVELLE/", "" },
             { "eleve/Tessaro/ACL_VUQ/", "" },
             { "eleve//ACL_VUQ/", "" },
         }) {
        const auto answer = ask("/plax.php/UserAuthentification/" + arguments).envelope();
        // The service gives its error flag as a text, not as a boolean.
        EXPECT_EQ(answer["Error"].toString(), uid.isEmpty() ? "true" : "false") << arguments.data();
        EXPECT_EQ(answer["Result"][0]["UIDUser"].toString(), uid) << arguments.data();
    }
}

TEST_F(ServiceTest, ListsAPackageAsItIsServed)
{
    // The second round replaces the package while the service runs, so length and date must come
    // from the file as it is now.
    for (const auto& content : { packageBytes(), QByteArray("an update") }) {
        writePackage(content);
        const auto record = ask("/plax.php/UserGetProducts/U-eleve/").envelope()["Result"][0];
        EXPECT_EQ(record["URL"].toString(), service.address() + Package);

        const auto reply = ask(Package);
        EXPECT_EQ(reply.body, content);
        // The status line stands under the key "0", beside the named headers.
        EXPECT_EQ(record["URLHeader"]["0"].toString(), reply.status);
        EXPECT_EQ(record["URLHeader"]["Content-Length"].toString(), reply.headers["Content-Length"]);
        EXPECT_EQ(record["URLHeader"]["Last-Modified"].toString(), reply.headers["Last-Modified"]);

        const auto head = ask(Package, "HEAD");
        EXPECT_EQ(head.headers, reply.headers);
        EXPECT_EQ(head.body, "");
    }
}

TEST_F(ServiceTest, AnnouncesAPackageThatIsMissingAsNotFound)
{
    QFile::remove(product.package);
    const auto header
        = ask("/plax.php/UserGetProducts/U-eleve/").envelope()["Result"][0]["URLHeader"].toObject();
    // Comparing the whole object shows that neither a length nor a date is announced for a missing
    // file.
    EXPECT_EQ(header, (QJsonObject{ { "0", "HTTP/1.1 404 Not Found" } }));
    EXPECT_EQ(ask(Package).status, "HTTP/1.1 404 Not Found");
}

TEST_F(ServiceTest, KnowsTheTeachersResourcesOfABook)
{
    const auto list = ask("/zarn/datas/secondaire/resglobal/GEO5-resglobal.txt").body;
    // White space is removed before comparing; a comma follows each name, the last one included.
    EXPECT_EQ(QString::fromUtf8(list).remove(QRegularExpression("\\s")), "corrigé.pdf,notes.pdf,");
    // An empty book code must not find a list.
    EXPECT_EQ(ask("/zarn/datas/secondaire/resglobal/-resglobal.txt").status, "HTTP/1.1 404 Not Found");
}

TEST_F(ServiceTest, AnswersForTheClass)
{
    const auto exercises = QJsonDocument::fromJson(R"({ "311": {
        "report": { "reportExeClass": 0.5 },
        "answers": [{ "nome": "Zoé", "cognome": "Le Goff & fils", "activities": [{ "activity": "qcmActivity" }] }]
    } })");
    service.setExercises(exercises.object());

    const auto result = [&](const QByteArray& script, const QByteArray& form) {
        return QByteArray::fromPercentEncoding(ask("/uzo/exercise_service/" + script, "POST", form).body);
    };
    EXPECT_EQ(result("stat_exe.php", "cod=311"), R"(result="{"reportExeClass":0.5}")");
    EXPECT_EQ(result("stat_exe.php", "cod=312"), "result=");
    // In a form a plus is a space and %26 an ampersand, so the name sent is "Le Goff & fils". What
    // is found comes in quotes, while an unknown exercise or pupil gives a bare "result=".
    EXPECT_EQ(result("leggi_exe.php", "cod=311&nome=Zo%C3%A9&cognome=Le+Goff+%26+fils"),
        R"(result="[{"activity":"qcmActivity"}]")");
    EXPECT_EQ(result("leggi_exe.php", "cod=311&nome=Zoe&cognome=Le+Goff"), "result=");
}

TEST_F(ServiceTest, FailsAsToldAndNowhereElse)
{
    const auto size = packageBytes().size();
    const auto announced = QByteArray::number(size);
    struct Case {
        const char* fault;
        QByteArray status;
        QByteArray length;
        qsizetype received;
        bool lineIsOpen;
    };
    // After 70000 bytes a stall keeps the line open and a cut closes it. The wrong length
    // announces 2000005 bytes for 2000000. The delay of an hour outlasts the half second of ask(),
    // so nothing is received.
    for (const auto& expected : std::vector<Case>{
             { R"({ "status": 503 })", "HTTP/1.1 503 Service Unavailable", "33", 33, true },
             { R"({ "stallAfter": 70000 })", "HTTP/1.1 200 OK", announced, 70000, true },
             { R"({ "cutAfter": 70000 })", "HTTP/1.1 200 OK", announced, 70000, false },
             { R"({ "wrongLength": 5 })", "HTTP/1.1 200 OK", QByteArray::number(size + 5), size, false },
             { R"({ "delay": 3600000 })", "", "", 0, true },
         }) {
        SCOPED_TRACE(expected.fault);
        auto fault = QJsonDocument::fromJson(expected.fault).object();
        fault["path"] = "/packages/";
        // The fault strikes once, so the last request of the round gets the whole package again.
        fault["times"] = 1;
        ASSERT_EQ(ask("/faults", "POST", QJsonDocument(fault).toJson()).status, "HTTP/1.1 200 OK");

        // A request outside the fault's path must go well and must not use the fault up.
        EXPECT_EQ(ask("/").status, "HTTP/1.1 200 OK");
        const auto reply = ask(Package);
        EXPECT_EQ(reply.status, expected.status);
        EXPECT_EQ(reply.headers["Content-Length"], expected.length);
        EXPECT_EQ(reply.body.size(), expected.received);
        EXPECT_EQ(reply.lineIsOpen, expected.lineIsOpen);
        EXPECT_EQ(ask(Package).body, packageBytes());
    }
}

TEST_F(ServiceTest, RefusesFaultsItDoesNotKnow)
{
    // A misspelt key is refused rather than ignored, and so is a fault without a path below.
    EXPECT_EQ(
        ask("/faults", "POST", R"({ "path": "/", "stalAfter": 5 })").status, "HTTP/1.1 400 Bad Request");
    EXPECT_EQ(ask("/faults", "POST", R"({ "cutAfter": 5 })").status, "HTTP/1.1 400 Bad Request");
}

TEST_F(ServiceTest, SlowsALineDown)
{
    service.faults().set("/packages/", { .bytesPerSecond = 10'000'000 });
    QElapsedTimer timer;
    timer.start();
    EXPECT_EQ(ask(Package).body.size(), 2'000'000);
    // 2,000,000 bytes at 10,000,000 a second take about 200 ms; the limit leaves some room.
    EXPECT_GE(timer.elapsed(), 150);
}

TEST_F(ServiceTest, GoesAndComesBackWithTheSameAddress)
{
    // The stall keeps an answer unfinished, so that the service is stopped with a line still in
    // use.
    service.faults().set("/packages/", { .stallAfter = 10 });
    QTcpSocket line;
    line.connectToHost(QHostAddress::LocalHost, service.port());
    line.write("GET " + Package + " HTTP/1.1\r\n\r\n");
    ASSERT_TRUE(line.waitForReadyRead());

    const auto port = service.port();
    service.stop();
    // The state is asked first, because waiting on a socket that is already disconnected returns
    // false.
    EXPECT_TRUE(line.state() == QAbstractSocket::UnconnectedState || line.waitForDisconnected(1000));
    EXPECT_EQ(ask("/").status, "");
    ASSERT_TRUE(service.start(port));
    EXPECT_EQ(ask("/").status, "HTTP/1.1 200 OK");
}

TEST_F(ServiceTest, InventsBooksWithCoversAndCodesOfTheirOwn)
{
    const auto products = inventedProducts(100, product.package);
    service.setProducts(products);
    QSet<QString> codes;
    for (const QJsonValue record : ask("/plax.php/UserGetProducts/U-eleve/").envelope()["Result"].toArray()) {
        codes << record["EAN13"].toString();
        const auto cover = "/media/imgArticle" + record["EntryQuarvo"][0]["TEGRDIMG"].toString().toUtf8();
        ASSERT_FALSE(QImage::fromData(ask(cover).body).isNull()) << cover.data();
    }
    // The set drops duplicates, so 100 codes mean that no two books share one.
    EXPECT_EQ(codes.size(), 100);
}
