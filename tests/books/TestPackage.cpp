#include "books/PackageIndex.h"
#include "books/ZARNClassLibraries.h"
#include "books/ZarnReader.h"

#include "service/PublisherService.h"
#include "support/FullDisk.h"

#include "MadeBook.h"

#include "runtime/values/Deflate.h"

#include <QFileInfo>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace books;

namespace {

constexpr int TrailerSize = 255;

class Package : public testing::Test, public runtime::Owner {
protected:
    Package() { tests::cutNetwork(); }

    QString path(const QString& name) const { return _folder.filePath(name); }

    void write(const QString& name, const QByteArray& bytes) const
    {
        QDir().mkpath(QFileInfo(path(name)).path());
        QFile file(path(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    QByteArray read(const QString& name) const
    {
        QFile file(path(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    // Two files with their index, as other machines write them; the trailer is whatever is given.
    QByteArray foreignPackage(const QByteArray& trailer) const
    {
        const auto first = runtime::deflate::pack("first");
        const auto second = runtime::deflate::pack("second");
        const auto end = quint32(first.size());
        ZARNObjectArchive archive;
        archive.CODE = "FR6SVT";
        archive.FILES = {
            { .NAME = "lim.xml", .SIZE = end, .PATH = "\\XML" },
            { .NAME = "lim.xml", .SIZE = quint32(second.size()), .START = end, .PATH = "\\XML" },
            { .NAME = "broken.xml", .SIZE = 2, .START = end, .PATH = "\\" },
            { .NAME = "outside.xml", .SIZE = 4000000000, .START = end, .PATH = "\\" },
        };
        return first + second + packageIndex::write(archive) + trailer.leftJustified(TrailerSize, '~');
    }

    // What the reader says in the end: "complete", or the reason why it can't.
    QString open(const QString& name)
    {
        QString outcome;
        reader.listen(ZarnReader::COMPLETE, this, [&] { outcome = "complete"; });
        reader.listen(ZarnReader::ERROR, this, [&](auto& event) { outcome = event.info().toText(); });
        reader.loadZARN(path(name));
        EXPECT_TRUE(QTest::qWaitFor([&] { return !outcome.isEmpty(); }));
        reader.unlistenAll(this);
        return outcome;
    }

    ZarnReader reader;

private:
    QTemporaryDir _folder;
};

} // namespace

TEST_F(Package, givesBackWhatWasPacked)
{
    const QByteArray large(3000000, 'x');
    write("book/cover.jpg", "cover");
    write("book/XML/nav.xml", "<nav/>");
    write("book/ressources/exe1/ex.xml", large);
    write("book/ressources/exe1/empty", "");
    write("book/ressources/exe1/images/é#1%.png", "inner");
    write("book/ressources/Thumbs.db", "litter");
    EXPECT_EQ(tests::packFolder(path("book"), "book"), path("book.zarn"));

    EXPECT_FALSE(reader.getFile("XML/nav.xml")); // nothing before it is open
    ASSERT_EQ(open("book.zarn"), "complete");
    EXPECT_EQ(reader.CODE(), "AZER");
    EXPECT_EQ(reader.getFile("/cover.jpg"), "cover");
    EXPECT_EQ(reader.getFile("XML/nav.xml"), "<nav/>");
    EXPECT_EQ(reader.getFile("ressources/exe1/ex.xml"), large);
    EXPECT_EQ(reader.getFile("ressources/exe1/empty"), "");
    EXPECT_EQ(reader.getFile("ressources/exe1/images/é#1%.png"), "inner");
    EXPECT_FALSE(reader.getFile("xml/nav.xml"));
    EXPECT_FALSE(reader.getFile("ressources/Thumbs.db"));
    EXPECT_EQ(reader.getDirContent("ressources/exe1/"), QStringList({ "empty", "ex.xml" }));

    reader.dispose();
    EXPECT_FALSE(reader.getFile("XML/nav.xml"));
    EXPECT_TRUE(reader.getDirContent("ressources/exe1/").isEmpty());
}

TEST_F(Package, hidesThePlaceOfItsIndexAnewEachTime)
{
    write("book/a", "a");
    const auto trailer = [&] {
        tests::packFolder(path("book"), "book");
        return read("book.zarn").last(TrailerSize);
    };
    const auto first = trailer();
    EXPECT_EQ(first.indexOf('~'), 44);
    EXPECT_EQ(first.count('~'), 211);
    EXPECT_NE(first, trailer());
}

TEST_F(Package, isNotMadeOfNothing)
{
    QDir().mkpath(path("empty"));
    write("empty.zarn", "an older one");
    EXPECT_FALSE(QFile::exists(tests::packFolder(path("empty"), "empty")));
}

TEST_F(Package, isWholeOrNotThere)
{
    write("book/film.mp4", "dix sacs de ciment, vingt planches, un marteau et beaucoup de clous");
    for (int i = 0; i < 3; ++i)
        write(QString("book/%1").arg(i), QByteArray::number(i));
    const FullDisk disk(60);
    EXPECT_FALSE(QFile::exists(tests::packFolder(path("book"), "book")));
}

TEST_F(Package, libraryWatchesMemoryAndNetwork)
{
    service::PublisherService service({});
    service.start();
    qputenv("TESSARO_PROBE_URL", service.address().toUtf8());
    ZARNClassLibraries library;
    EXPECT_FALSE(library.internetEnabled());
    QStringList heard;
    for (const auto* change : { ZARNClassLibraries::MEMORY_CHANGED, ZARNClassLibraries::INTERNET_CHANGED })
        library.listen(change, this, [&](auto& event) { heard << event.type().text(); });
    EXPECT_TRUE(QTest::qWaitFor([&] { return heard.size() > 1; }));
    EXPECT_TRUE(library.internetEnabled());
    EXPECT_GT(library.checkMemory(), 1000000);
}

// AES-128 in CBC mode, the six bytes of the key followed by zero bytes.
TEST(TrailerCipher, readsWhatOtherToolsWrite)
{
    EXPECT_EQ(ZARNUtilityCompression::decrypt("AAECAwQFBgcICQoLDA0OD7LWlQPCYZfGAZt/QObAoH4=", "WUXA7351"),
        "123456789");
}

TEST_F(Package, opensWhateverWroteIt)
{
    const auto offset = runtime::deflate::pack("first").size() + runtime::deflate::pack("second").size();
    const QByteArray trailers[] = {
        ZARNUtilityCompression::encrypt(QString::number(offset), "WUXA7351").toLatin1(),
        ZARNUtilityCompression::encrypt(QString::number(offset), "another+").toLatin1(),
        ZARNUtilityCompression::encrypt("1", "WUXA7351").toLatin1(), // a number, but not the place
        "not even Base64 \xff",
        "",
    };
    for (const auto& trailer : trailers) {
        SCOPED_TRACE(trailer.toStdString());
        write("foreign.zarn", foreignPackage(trailer));
        ASSERT_EQ(open("foreign.zarn"), "complete");
        EXPECT_EQ(reader.CODE(), "FR6SVT");
        EXPECT_EQ(reader.getFile("XML/lim.xml"), "first"); // of two with one name
        EXPECT_EQ(reader.getDirContent("XML/"), QStringList({ "lim.xml", "lim.xml" }));
        EXPECT_FALSE(reader.getFile("/broken.xml"));
        EXPECT_FALSE(reader.getFile("/outside.xml"));
    }
}

TEST_F(Package, saysWhenItIsDamaged)
{
    // Where an index could begin anywhere, none is looked for for long.
    QByteArray heads;
    for (quint32 rest = 2000000; rest >= 5; rest -= 5) {
        const quint32 number = (rest - 5) << 1 | 1;
        for (const auto byte : { 0x0Cu, number >> 22 | 0x80, (number >> 15 & 0x7F) | 0x80,
                 (number >> 8 & 0x7F) | 0x80, number & 0xFF })
            heads += char(byte);
    }

    const auto sound = foreignPackage("");
    const std::pair<const char*, QByteArray> cases[] = {
        { "empty", "" },
        { "shorter than a trailer", QByteArray(100, '~') },
        { "nothing but a trailer", QByteArray(TrailerSize, '~') },
        { "nothing but heads", heads + QByteArray(TrailerSize, '~') },
        { "cut off", sound.chopped(TrailerSize + 10) },
        { "damaged index",
            QByteArray(sound).replace(sound.size() - TrailerSize - 60, 20, QByteArray(20, 'x')) },
    };
    for (const auto& [name, bytes] : cases) {
        SCOPED_TRACE(name);
        write("damaged.zarn", bytes);
        EXPECT_EQ(open("damaged.zarn"), "Le fichier du livre est endommagé.");
    }
}
