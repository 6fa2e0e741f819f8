#include "runtime/system/PartFile.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using runtime::PartFile;

// A download that was given up may still be held by a worker when the next one begins.
TEST(PartFile, TheLastOneThatWasOpenedTakesThePlace)
{
    const QTemporaryDir folder;
    const auto path = folder.filePath("book");
    auto first = std::make_unique<PartFile>(path);
    PartFile second(path);
    ASSERT_TRUE(first->open() && first->write("first") && second.open() && second.write("new"));
    first->write("first");
    EXPECT_FALSE(first->takePlace());
    first.reset();
    EXPECT_TRUE(second.takePlace());
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_EQ(file.readAll(), "new");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("book"));
}
