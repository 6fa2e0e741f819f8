#include "books/Database.h"
#include "books/Logger.h"
#include "books/PathUtil.h"
#include "books/ZarnMng.h"

#include "MadeBook.h"

#include <QDir>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace books;

namespace {

// The book that the build makes, opened once for all tests.
class SampleBook : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        _folder = std::make_unique<QTemporaryDir>();
        tests::useFolders(_folder->path());
        auto& manager = ZarnMng::getInstance();
        runtime::Owner owner;
        QString outcome;
        manager.listen(ZarnMng::COMPLETE, &owner, [&](auto&) { outcome = "complete"; });
        manager.listen(ZarnMng::ERROR, &owner, [&](auto& event) { outcome = event.info().toText(); });
        manager.setFile(TESSARO_SAMPLES "/terre.zarn");
        ASSERT_TRUE(QTest::qWaitFor([&] { return !outcome.isEmpty(); }));
        ASSERT_EQ(outcome, "complete");
        ASSERT_TRUE(_database.open(_folder->filePath("db")));
    }

    static void TearDownTestSuite()
    {
        _database.close();
        ZarnMng::dispose();
        Logger::dispose();
        PathUtil::dispose();
        _folder.reset();
    }

    static runtime::Value rows(const QString& sql) { return _database.query(sql).value(); }

    static QString log()
    {
        QString text;
        QDir logs(_folder->filePath("logs"));
        for (const auto& name : logs.entryList(QDir::Files)) {
            QFile file(logs.filePath(name));
            EXPECT_TRUE(file.open(QIODevice::ReadOnly));
            text += file.readAll();
        }
        return text;
    }

private:
    static inline std::unique_ptr<QTemporaryDir> _folder;
    static inline Database _database;
};

} // namespace

TEST_F(SampleBook, isImportedWithoutALoggedError)
{
    EXPECT_FALSE(log().isEmpty());
    EXPECT_FALSE(log().contains("error", Qt::CaseInsensitive)) << qPrintable(log());
    EXPECT_FALSE(log().contains("NULL")) << qPrintable(log());
}

// Every file that a resource names is in the package.
TEST_F(SampleBook, hasItsFiles)
{
    const auto assets = rows("SELECT filename, use FROM assets WHERE filename LIKE 'zarn:/%'");
    EXPECT_GT(assets.items().size(), 0u);
    for (const auto& asset : assets.items()) {
        const auto path = asset["filename"].toText().mid(6);
        const auto& manager = ZarnMng::getInstance();
        if (path.endsWith('/'))
            EXPECT_FALSE(manager.getDirContent(path).isEmpty()) << qPrintable(path);
        else
            EXPECT_TRUE(manager.getFile(path)) << qPrintable(path);
    }
}
