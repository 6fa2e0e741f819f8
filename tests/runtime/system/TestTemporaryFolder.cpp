/*
 * Checks that removeRests() deletes a left folder with its contents but spares one in use.
 */
#include "runtime/system/TemporaryFolder.h"

#include <QDir>

#include <gtest/gtest.h>

using runtime::TemporaryFolder;

TEST(TemporaryFolder, goesAtTheNextStartWhenItsProgramWasKilled)
{
    const auto running = TemporaryFolder::create();
    auto name = QFileInfo(running->path()).fileName();
    // Swaps the six random characters for a template, giving a folder of the same kind that no
    // TemporaryFolder holds.
    const QTemporaryDir rest(QDir::tempPath() + '/' + name.replace(name.size() - 6, 6, "XXXXXX"));
    ASSERT_TRUE(QDir(rest.path()).mkpath("site/images"));
    TemporaryFolder::removeRests();
    EXPECT_FALSE(QFile::exists(rest.path()));
    EXPECT_TRUE(QFile::exists(running->path()));
}
