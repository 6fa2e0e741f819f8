/*
 * Runs the packing tool as a separate process and checks the output, exit status and complaints of
 * its commands pack, list and get. run() returns the standard output and leaves the other two in
 * members, which hold the last run only, so they must be checked before the next one.
 */
#include "MadeBook.h"

#include <QFileInfo>
#include <QProcess>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

class ZarnTool : public testing::Test {
protected:
    QString path(const char* name) const { return _folder.filePath(name); }

    // What it writes; its complaints go to `complaints`.
    QByteArray run(const QStringList& arguments, const QString& output = {})
    {
        QProcess program;
        // With a file given, the output goes there and the returned text is empty.
        if (!output.isEmpty())
            program.setStandardOutputFile(output);
        program.start(TESSARO_ZARN, arguments);
        EXPECT_TRUE(program.waitForFinished());
        status = program.exitCode();
        complaints = program.readAllStandardError();
        return program.readAllStandardOutput();
    }

    int status = -1;
    QByteArray complaints;

private:
    QTemporaryDir _folder;
};

} // namespace

TEST_F(ZarnTool, packsListsAndGives)
{
    tests::writeBook(path("book"), { .pages = 1, .items = 1, .links = 1, .files = 1 });
    EXPECT_EQ(run({ "pack", path("book"), path("book.zarn") }), "");
    EXPECT_EQ(status, 0);
    EXPECT_EQ(run({ "list", path("book.zarn") }),
        "ressources/r0/file.xml\nXML/lim.xml\nXML/links.xml\nXML/nav.xml\nXML/res.xml\n");
    EXPECT_EQ(run({ "get", path("book.zarn"), "ressources/r0/file.xml" }), "0");
    EXPECT_EQ(status, 0);
    EXPECT_EQ(complaints, "");
}

TEST_F(ZarnTool, complainsWithStatusOne)
{
    tests::writeBook(path("book"), { .pages = 1, .items = 1, .links = 1 });
    run({ "pack", path("book"), path("book.zarn") });
    // The cases range from no arguments at all to an entry the package lacks. Packing a missing
    // folder onto book.zarn is among them: the tool must fail before it touches the existing
    // package.
    const QStringList cases[] = {
        {},
        { "pack", path("missing"), path("other.zarn") },
        { "pack", path("missing"), path("book.zarn") },
        { "pack", path("book"), path("missing/other.zarn") },
        { "pack", path("book"), path("other.zip") },
        { "list", path("missing.zarn") },
        { "list", path("book/XML/nav.xml") },
        { "get", path("book.zarn"), "XML/missing.xml" },
    };
    for (const auto& arguments : cases) {
        EXPECT_EQ(run(arguments), "") << arguments.join(' ').toStdString();
        EXPECT_EQ(status, 1) << arguments.join(' ').toStdString();
        EXPECT_NE(complaints, "") << arguments.join(' ').toStdString();
    }
    EXPECT_FALSE(QFileInfo::exists(path("other.zarn")));
    EXPECT_TRUE(QFileInfo::exists(path("book.zarn"))); // a slip of the pen costs no package

    // On Linux, writing to /dev/full fails as on a full disk. Buffered output may hit this only
    // when it is flushed, so the tool has to notice a failure that late as well.
    run({ "list", path("book.zarn") }, "/dev/full");
    EXPECT_EQ(status, 1);
    EXPECT_NE(complaints, "");
}
