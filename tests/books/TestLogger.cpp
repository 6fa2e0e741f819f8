#include "books/Logger.h"
#include "books/PathUtil.h"

#include <QDir>
#include <QTemporaryDir>
#include <QUrl>

#include <gtest/gtest.h>

using books::Logger;
using books::PathUtil;

class TestReaderLog : public testing::Test {
protected:
    TestReaderLog() { PathUtil::getInstance().setAppDirectory(application.path()); }
    ~TestReaderLog() override
    {
        Logger::dispose();
        PathUtil::dispose();
    }

    QStringList files() const
    {
        return QDir(application.filePath("logs")).entryList(QDir::Files, QDir::Name);
    }

    QTemporaryDir application;
};

TEST_F(TestReaderLog, writesOneLineForEachMessage)
{
    PathUtil::getInstance().setLocalStore("/home/élève");
    Logger::getInstance().log("[BookApp]", "pages:", 24, true);

    ASSERT_EQ(files().size(), 1);
    QFile file(application.filePath("logs/" + files()[0]));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_EQ(QString::fromUtf8(file.readAll()),
        "\n [PathUtil] localStore " + QUrl::fromLocalFile("/home/élève").toString()
            + "\n [BookApp] pages: 24 true");
}

TEST_F(TestReaderLog, keepsTheTenNewestFiles)
{
    QDir(application.path()).mkdir("logs");
    for (int year = 1999; year < 2011; ++year) {
        QFile file(application.filePath("logs/" + QString::number(year) + "0101000000"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    }
    Logger::getInstance().log("a");
    Logger::getInstance().log("b");
    EXPECT_EQ(files().size(), 11);
    EXPECT_EQ(files()[0], "20010101000000");
}

TEST_F(TestReaderLog, startsOnceTheApplicationFolderIsKnown)
{
    PathUtil::getInstance().setAppDirectory({});
    Logger::getInstance().log("lost");
    EXPECT_EQ(files().size(), 0);
    PathUtil::getInstance().setAppDirectory(application.path());
    Logger::getInstance().log("kept");
    EXPECT_EQ(files().size(), 1);
}
