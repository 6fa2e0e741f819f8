/*
 * Asks an opened book for its packaged files and checks each form of answer: bytes, the address of
 * a copy, a folder, or an unpacked archive. The fixture writes a book folder, packs it and opens
 * it, then sends questions through AssetRequest to one AssetsManager, and Asker keeps what comes
 * back. Copies on disk belong to the manager and last until clean, except for a site that the
 * browser was given. Two tests stand apart from the fixture: one for the limits of unzip, one for
 * FileWriter.
 */
#include "books/ZarnMng.h"
#include "reader/tools/AssetRequest.h"
#include "reader/tools/FileWriter.h"
#include "reader/tools/ZipArchive.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/system/OtherApplications.h"
#include "support/FullDisk.h"

#include "MadeBook.h"

#include <QDir>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

#include <zip.h>

using namespace runtime;
using reader::AssetRequest;
using reader::AssetsManager;

namespace {

// Keeps the last answer and the property it was meant for; a later answer replaces both.
class Asker : public EventDispatcher, public engine::Answerable {
public:
    void setAnswer(const QString& property, const Value& value) override
    {
        this->property = property;
        answer = value;
    }
    QString property;
    Value answer;
};

// Builds an archive in memory, with libzip writing into a buffer source that is read back
// afterwards. The texts are not copied, so they must live until zip_close has written them.
QByteArray zipOf(const std::vector<std::pair<const char*, const char*>>& entries)
{
    zip_error_t error;
    auto* source = zip_source_buffer_create(nullptr, 0, 0, &error);
    auto* archive = zip_open_from_source(source, ZIP_TRUNCATE, &error);
    // zip_close gives up the archive's hold on the source. This second hold keeps it readable
    // afterwards, and zip_source_free ends it.
    zip_source_keep(source);
    for (const auto& [name, text] : entries)
        zip_file_add(archive, name, zip_source_buffer(archive, text, strlen(text), 0), ZIP_FL_ENC_UTF_8);
    zip_close(archive);

    zip_source_open(source);
    // Going to the end tells the size of the archive, which the byte array needs before anything
    // is read.
    zip_source_seek(source, 0, SEEK_END);
    QByteArray bytes(zip_source_tell(source), Qt::Uninitialized);
    zip_source_seek(source, 0, SEEK_SET);
    zip_source_read(source, bytes.data(), zip_uint64_t(bytes.size()));
    zip_source_close(source);
    zip_source_free(source);
    return bytes;
}

// Gives "missing" for a file that cannot be opened, which sets it apart from an empty one.
QByteArray contentOf(const QString& file)
{
    QFile opened(file);
    return opened.open(QIODevice::ReadOnly) ? opened.readAll() : QByteArray("missing");
}

// The files of a small imported package, and somebody who asks for them.
class PackageFilesTest : public testing::Test {
protected:
    // The order matters: the entries must be in the folder before it is packed, and the book must
    // be open before a test asks for anything.
    void SetUp() override
    {
        tests::useFolders(folder.path());
        tests::writeBook(path("book"), { .pages = 1, .items = 1, .links = 1 });
        add("exo/a b.xml", "1");
        // The percent sign is followed by no hexadecimal digits, so a decoder of addresses must
        // leave it alone.
        add("exo/100%.txt", "2");
        add("exo/images/c.png", "3");
        // Besides a plain page, the archive has a name with a backslash, an empty folder, and two
        // names that lead out of the target folder.
        add("site.zip",
            zipOf({ { "index.html", "page" }, { "img\\logo.svg", "logo" }, { "empty/", "" },
                { "../escaped.txt", "x" }, { "/escaped.txt", "x" } }));
        add("other.zip", zipOf({ { "index.html", "other" } }));
        add("broken.zip", "no archive");
        ASSERT_EQ(tests::openBook(tests::packFolder(path("book"), "book")), "complete");
    }
    void TearDown() override { books::ZarnMng::dispose(); }

    void add(const QString& name, const QByteArray& content) { writeFile(path("book/" + name), content); }
    QString path(const QString& name) const { return folder.filePath(name); }
    // The answer is read as soon as send returns, so this works for questions that are answered at
    // once. It is not reset in between: a question without an answer would show the one before.
    Value ask(std::initializer_list<Value::Entry> info)
    {
        AssetRequest().send(manager, asker, Value::object(info));
        return asker.answer;
    }

    QTemporaryDir folder;
    AssetsManager manager;
    Asker asker;
};

} // namespace

TEST_F(PackageFilesTest, comeAsBytesOrAsOneCopy)
{
    EXPECT_EQ(ask({ { "path", "exo/a b.xml" } }), Value(QByteArray("1")));
    EXPECT_TRUE(ask({ { "path", "exo/missing" } }).isNull());
    // Answers in bytes leave nothing on the disk.
    EXPECT_TRUE(manager.folders().isEmpty());

    // "%20" and a plain space name the same file, so the question below gets this very copy. Its
    // changed content shows that it was not written again.
    const auto copy = localFile(manager.getFile("exo/a%20b.xml", true).toText());
    EXPECT_EQ(contentOf(copy), "1");
    writeFile(copy, "kept");
    EXPECT_EQ(ask({ { "path", "exo/a b.xml" }, { "extract", true } }), Value("file://" + copy));
    EXPECT_EQ(contentOf(copy), "kept") << "written once";

    EXPECT_EQ(contentOf(localFile(manager.getFile("exo/100%.txt", true).toText())), "2");
    // A path that climbs out of the book gives null.
    EXPECT_TRUE(manager.getFile("../book.zarn", true).isNull());

    manager.clean();
    EXPECT_FALSE(QFile::exists(copy));
    EXPECT_EQ(contentOf(localFile(manager.getFile("exo/a b.xml", true).toText())), "1");
}

TEST_F(PackageFilesTest, comeAsTheFolderThatHoldsThem)
{
    // Both ways of asking for a folder must give the same result; clean makes the second start
    // afresh.
    for (const auto& question : { Value::Entry("isdirectory", true),
             Value::Entry("asset", Value::object({ { "use", "folder" } })) }) {
        const auto exercise = ask({ { "path", "exo/" }, question }).toText();
        EXPECT_FALSE(exercise.endsWith('/'));
        // Subfolders are listed too, so the absence of "images" shows that only the files directly
        // in "exo" are copied.
        EXPECT_EQ(QDir(localFile(exercise)).entryList(QDir::Files | QDir::Dirs | QDir::NoDotAndDotDot),
            QStringList({ "100%.txt", "a b.xml" }));
        manager.clean();
    }
    EXPECT_TRUE(ask({ { "path", "nowhere/" }, { "isdirectory", true } }).isNull());
}

TEST_F(PackageFilesTest, comeUnpackedFromArchives)
{
    const auto zipped = Value::object({ { "compression", "zip" } });
    const auto site
        = localFile(ask({ { "path", "site.zip" }, { "extract", true }, { "asset", zipped } }).toText());
    EXPECT_EQ(contentOf(site + "/index.html"), "page");
    EXPECT_EQ(contentOf(site + "/img/logo.svg"), "logo");
    // The empty folder leaves no trace, and neither of the two escaping names has landed inside
    // the site.
    EXPECT_EQ(
        QDir(site).entryList(QDir::AllEntries | QDir::NoDotAndDotDot), QStringList({ "img", "index.html" }));
    EXPECT_FALSE(QFile::exists(site + "/../escaped.txt"));
    // The archive itself must not stay beside what was unpacked from it, neither now nor after the
    // second request.
    EXPECT_FALSE(QFile::exists(manager.folders().at(0) + "/site.zip"));
    const auto again = ask({ { "path", "site.zip" }, { "extract", true }, { "asset", zipped } });
    EXPECT_EQ(localFile(again.toText()), site) << "unpacked once, however often it is opened";
    EXPECT_FALSE(QFile::exists(manager.folders().at(0) + "/site.zip"));

    // Unpacking a broken archive gives null. Without "extract" the compression does not matter,
    // and the bytes come as they are.
    EXPECT_TRUE(ask({ { "path", "broken.zip" }, { "extract", true }, { "asset", zipped } }).isNull());
    EXPECT_EQ(ask({ { "path", "broken.zip" }, { "asset", zipped } }), Value(QByteArray("no archive")));

    // The system's browser gets pages alone, and one of the book keeps its files until the program ends.
    struct Browser : OtherApplications {
        explicit Browser(QStringList& opened)
            : opened(opened)
        {
        }
        bool open(const QUrl& address) override
        {
            opened << address.toString();
            return true;
        }
        QStringList& opened;
    };
    QStringList opened;
    OtherApplications::replace(std::make_unique<Browser>(opened));
    // This page exists and the file below lies inside the site, so the first is refused for its
    // place and the second for its kind.
    writeFile(path("elsewhere.html"), "");
    writeFile(site + "/run.desktop", "");
    // Of the six addresses these two get through: a web page and a page of the unpacked site. The
    // others fail by scheme, by kind, by place, or for want of a scheme.
    const QStringList pages{ "https://a.example/?b=1", "file://" + site + "/index.html" };
    for (const auto& address : pages
            + QStringList{ "smb://a.example/b.html", "file://" + site + "/run.desktop",
                "file://" + path("elsewhere.html"), "/etc/passwd" })
        OtherApplications::current().openInBrowser(address);
    OtherApplications::replace(std::make_unique<OtherApplications>());
    EXPECT_EQ(opened, pages);
    const auto other
        = localFile(ask({ { "path", "other.zip" }, { "extract", true }, { "asset", zipped } }).toText());
    EXPECT_EQ(contentOf(other + "/index.html"), "other");
    // The site was shown in the browser and outlives the cleaning; the other archive was not, and
    // its folder goes.
    manager.clean();
    EXPECT_TRUE(QFile::exists(site));
    EXPECT_FALSE(QFile::exists(other));
}

// A few kilobytes could fill the disk.
TEST(ZipArchive, isRefusedWhenItUnpacksToMoreThanABookHas)
{
    const QTemporaryDir folder;
    const auto zeros = folder.filePath("zeros"), archive = folder.filePath("zeros.zip");
    // Makes a file of zeros of the given size and packs it. Zeros shrink to very little, so the
    // archive stays small while its content is large.
    const auto pack = [&](qint64 size) {
        QFile file(zeros);
        EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.resize(size));
        auto* zip = zip_open(QFile::encodeName(archive), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        const auto source = zip_source_file(zip, QFile::encodeName(zeros), 0, 0);
        zip_set_file_compression(zip, zip_uint64_t(zip_file_add(zip, "a", source, 0)), ZIP_CM_DEFLATE, 1);
        zip_close(zip);
    };
    // 256 times 1,048,576 bytes is the largest content tried that may be unpacked; one megabyte
    // more is refused.
    constexpr qint64 MegaByte = 1 << 20;
    pack(256 * MegaByte);
    EXPECT_TRUE(reader::unzip(archive, folder.filePath("large")));
    pack(257 * MegaByte);
    EXPECT_FALSE(reader::unzip(archive, folder.filePath("larger")));

    // Packed before the disk is made small, since packing writes files too. Unpacking then needs
    // 1,048,576 bytes where 524,288 are allowed, and must report failure.
    pack(MegaByte);
    const FullDisk disk(MegaByte / 2);
    EXPECT_FALSE(reader::unzip(archive, folder.filePath("on a full disk")));
}

TEST_F(PackageFilesTest, answerWhereTheQuestionSays)
{
    ask({ { "path", "exo/a b.xml" }, { "property", "source" } });
    EXPECT_EQ(asker.property, "source");
    Value called;
    const Value::Function callback = [&](const Value::Arguments& answer) {
        return called = answer.at(0);
    };
    // Back to undefined, so that the last check proves the callback was called in place of
    // setAnswer.
    asker.answer = {};
    ask({ { "path", "exo/a b.xml" }, { "callback", callback } });
    EXPECT_EQ(called, Value(QByteArray("1")));
    EXPECT_TRUE(asker.answer.isUndefined());
}

TEST(FileWriter, answersOnceTheFileIsThere)
{
    QTemporaryDir folder;
    Asker asker;
    // Waits until the answer is no longer undefined; null counts as an answer and means failure.
    // The FileWriter is a temporary that is gone before the wait begins, so its work must not
    // depend on it.
    const auto write = [&](const QString& destination) {
        asker.answer = {};
        reader::FileWriter{ .data = QByteArray("png"), .destination = destination, .caller = &asker }.write();
        return QTest::qWaitFor([&] { return !asker.answer.isUndefined(); });
    };
    // The folders do not exist yet and have to be made. The answer replaces everything up to
    // "userfiles" by "userfile:", leaving "/ABCD/dessin.png".
    const auto file = folder.filePath("userfiles/ABCD/dessin.png");
    ASSERT_TRUE(write(file));
    EXPECT_EQ(asker.answer, Value("userfile:/ABCD/dessin.png"));
    EXPECT_EQ(contentOf(file), "png");

    // A file cannot serve as a folder, so this write is bound to fail.
    ASSERT_TRUE(write(file + "/below a file"));
    EXPECT_TRUE(asker.answer.isNull());
}
