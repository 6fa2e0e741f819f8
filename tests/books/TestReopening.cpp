#include "books/DBManager.h"
#include "books/Logger.h"
#include "books/PathUtil.h"
#include "books/ZarnMng.h"

#include "MadeBook.h"

#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace books;
using runtime::Value;

namespace {

constexpr Session Pupil{ .user_id = 99, .book_id = 1 };

// What a pupil makes, from one opening of a book to the next.
class Reopening : public testing::Test {
protected:
    Reopening() { tests::useFolders(path("")); }
    ~Reopening() override
    {
        Logger::dispose();
        PathUtil::dispose();
    }

    QString path(const QString& name) const { return _folder.filePath(name); }

    QString pack(const QString& name, int pages)
    {
        tests::writeBook(path(name), { .pages = pages, .items = 1, .links = 1 });
        return tests::packFolder(path(name), name);
    }

    // Opens the book, does something in it and closes it, as the reader does.
    void read(const QString& package, const std::function<void(DBManager&)>& work)
    {
        QString outcome;
        auto& manager = ZarnMng::getInstance();
        manager.listen(ZarnMng::COMPLETE, &manager, [&](auto&) { outcome = "complete"; });
        manager.listen(ZarnMng::ERROR, &manager, [&](auto& event) { outcome = event.info().toText(); });
        manager.setFile(package);
        ASSERT_TRUE(QTest::qWaitFor([&] { return !outcome.isEmpty(); }));
        ASSERT_EQ(outcome, "complete");

        DBManager database(Pupil);
        database.setDatabase(path("db"));
        work(database);
        database.saveUserData(Pupil.user_id);
        database.dispose();
        ZarnMng::dispose();
    }

    static Value page(DBManager& database, const char* code)
    {
        Value found;
        database.getResources(
            [&](const Value& rows) { found = rows; }, Value::object({ { "resource_code", code } }));
        return found.at(0)["id"];
    }

private:
    QTemporaryDir _folder;
};

} // namespace

TEST_F(Reopening, keepsDrawingsInTheirPlaceWhateverElseIsRead)
{
    const auto atlas = pack("atlas", 8);
    const auto leaflet = pack("leaflet", 2);
    const QString content = "{\"value\":\"<trait couleur='é'/>\"}";

    read(atlas, [&](DBManager& database) {
        database.addResource({},
            Value::object({ { "resource_type", "graphic_annotation" }, { "content", content },
                { "target", page(database, "p0007") }, { "order", 2 } }),
            Pupil);
    });
    for (int i = 0; i < 2; ++i)
        read(leaflet, [](DBManager& database) { EXPECT_TRUE(page(database, "p0007").isUndefined()); });
    read(atlas, [&](DBManager& database) {
        Value drawings;
        database.getLinkedResourcesByTargets([&](const Value& rows) { drawings = rows; },
            Value::object({ { "target", page(database, "p0007") }, { "user", 99 }, { "order", 2 } }));
        ASSERT_EQ(drawings.size(), 1);
        EXPECT_EQ(drawings.at(0)["content"], Value(content));
    });
}
