/*
 * Checks the list of teachers' files, which is fetched from a publisher service run by the
 * fixture, kept as one string with commas around the names, and matched against a book's
 * resources.
 */
#include "books/TeacherList.h"
#include "runtime/values/Json.h"
#include "service/PublisherService.h"

#include <QTest>

#include <gtest/gtest.h>

class TestTeacherList : public testing::Test {
protected:
    TestTeacherList()
    {
        // The service must run before its address is put into the environment, where the list
        // looks for it.
        service.start();
        qputenv("TESSARO_CATALOGUE_URL", service.address().toUtf8());
    }
    ~TestTeacherList() override { qunsetenv("TESSARO_CATALOGUE_URL"); }

    QString ask(const QString& code)
    {
        // The wait ends at the first answer that isn't empty, so an old one must go first. A
        // failed request answers too, with a single comma.
        answer.clear();
        list.request(code, [this](const QString& files) { answer = files; });
        EXPECT_TRUE(QTest::qWaitFor([this] { return !answer.isEmpty(); }));
        return answer;
    }

    service::PublisherService service{ { { .code = "GEO5", .teacherResources = { "a.mp3", "b.mp3" } } } };
    books::TeacherList list;
    QString answer;
};

TEST_F(TestTeacherList, holdsEachNameBetweenCommas)
{
    EXPECT_EQ(ask("GEO5"), ",a.mp3,b.mp3,,");
    EXPECT_EQ(ask("another"), ",");
    service.stop();
    EXPECT_EQ(ask("GEO5"), ",");
}

TEST_F(TestTeacherList, asksForOneFileWhateverTheCodeIs)
{
    ask("6e/../?é");
    // Slashes and the question mark are escaped, so a code can neither change the folder nor start
    // a query.
    EXPECT_EQ(service.requests().front().path,
        "/zarn/datas/secondaire/resglobal/6e%2F..%2F%3F%C3%A9-resglobal.txt");
}

TEST_F(TestTeacherList, namesTheFilesOfResources)
{
    auto found = runtime::Value::object();
    books::TeacherList::addNamed(
        ",a.mp3,c.mp3,", { { "r1", "a.mp3" }, { "r2", "b.mp3" }, { "r3", "c.mp3" }, { "r4", "" } }, found);
    EXPECT_EQ(runtime::json::write(found), R"({"r1":"a.mp3","r3":"c.mp3"})");
}
