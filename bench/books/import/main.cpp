/*
 * Measures how long a packed book takes to open, and whether the size or the key of a package
 * matters. The program writes a book, packs it and opens it once outside the measurement, so that
 * the floor gets the same files and rows as the real import. The floor does that work with nothing
 * around it, while the real side goes through the package manager and its event. The packages of
 * the last two comparisons hold little but a gap and an index.
 */
#include "Floor.h"
#include "MadeBook.h"

#include "books/BookImport.h"
#include "books/Database.h"
#include "books/PackageIndex.h"
#include "books/Schema.h"
#include "books/ZARNUtilityCompression.h"
#include "books/ZarnMng.h"
#include "books/ZarnReader.h"

#include <QApplication>
#include <QEventLoop>
#include <QTemporaryDir>
#include <QXmlStreamReader>

using namespace books;

namespace {

// Runs the event loop until the sender says that it has finished.
template <class Start>
void waitFor(runtime::EventDispatcher& sender, const char* type, Start start)
{
    runtime::Owner owner;
    QEventLoop loop;
    // The listener is in place before start(). The end has to come out of the event loop: a quit()
    // before exec() has no effect, and the wait would not end.
    sender.listen(type, &owner, [&] { loop.quit(); });
    start();
    loop.exec();
}

std::shared_ptr<const PackageFiles> open(const QString& package)
{
    ZarnReader reader;
    waitFor(reader, ZarnReader::COMPLETE, [&] { reader.loadZARN(package); });
    return reader.files();
}

// The least work that an import could be: unpack the same files, read them once, insert the same rows.
class Floor {
public:
    // Runs the real import once, outside the measured time, to get the rows that run() inserts.
    Floor(const BookImport& bookImport, const QString& folder)
        : _package(bookImport.package)
        , _rows(bookImport.run().rows)
        , _file(folder + "/floor")
        , _empty(folder + "/data/assets/default.sqlite3")
    {
    }

    void run()
    {
        for (const auto* name : { "XML/lim.xml", "XML/nav.xml", "XML/res.xml", "XML/links.xml" }) {
            QXmlStreamReader xml(*_package->get(name));
            while (!xml.atEnd())
                xml.readNext();
        }
        replaceDatabase(_file, _empty);
        Database database;
        database.open(_file);
        // One transaction holds all rows. Without it SQLite would commit after every insert, and
        // the floor would mostly measure the disk.
        database.runScript("BEGIN");
        insertResources(database);
        insertLinks(database);
        database.runScript("COMMIT");
    }

private:
    void insertResources(Database& database)
    {
        auto& resource = database.statement("INSERT INTO resources VALUES (?,?,?,?,?,?,?,?,?,?,?)");
        auto& asset = database.statement("INSERT INTO assets VALUES (?,?,?,?,?,?,?,?,?)");
        for (const auto& row : _rows.resources) {
            insert(resource, row.id, row.resource_code, row.title, row.description, row.content, row.value,
                row.user_id, row.resource_type_id, row.learning_type_id, _date, _date);
            for (const auto& own : row.assets) {
                insert(asset, own.id, own.filename, own.use, row.id, _date, _date, own.md5, own.compression,
                    qint64(1));
            }
        }
    }

    void insertLinks(Database& database)
    {
        auto& link = database.statement("INSERT INTO links VALUES (?,?,?,?,?,?,?,?,?)");
        for (const auto& row : _rows.links) {
            insert(link, row.id, row.user_id, row.details, row.book_id, row.resource_id, row.target_id,
                row.order, _date, _date);
        }
    }

    template <class... Columns>
    static void insert(Statement& statement, const Columns&... columns)
    {
        // The statement is used again for row after row, so it is reset before new values are
        // bound. The fold binds from left to right, so the arguments have to come in the order of
        // the columns.
        statement.reset();
        (statement.bind(columns), ...);
        // A row that fails would make the floor cheaper than the job, so the run stops.
        if (!statement.run())
            qFatal("A row is missing on the floor");
    }

    std::shared_ptr<const PackageFiles> _package;
    BookRows _rows;
    QString _file;
    QString _empty;
    QString _date = "2024-03-05T10:00:00Z";
};

// A package with many files behind `size` bytes that nobody reads.
QString writePackage(const QString& path, qint64 size, const QString& keyText)
{
    ZARNObjectArchive archive;
    for (int i = 0; i < 5000; ++i)
        archive.FILES.push_back(
            { .NAME = QString("file%1.xml").arg(i), .PATH = QString("/ressources/r%1").arg(i) });
    QFile file(path);
    // The gap is made by resize() and the index follows it. With a size of 1000 the index starts
    // at byte 1000, and the trailer behind it holds the encrypted text "1000", filled up with '~'
    // to 255 characters.
    if (!file.open(QIODevice::WriteOnly) || !file.resize(size) || !file.seek(size))
        qFatal("%s can't be written", qUtf8Printable(path));
    file.write(packageIndex::write(archive));
    const auto trailer = ZARNUtilityCompression::encrypt(QString::number(size), keyText);
    file.write(trailer.toLatin1().leftJustified(255, '~'));
    return path;
}

} // namespace

int main(int argc, char** argv)
{
    // Qt reads this when the application is made, so it has to be set before.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    QTemporaryDir folder;
    const auto root = folder.path();
    tests::writeBook(root + "/book");
    tests::writeUserData(root);
    const auto package = tests::packFolder(root + "/book", "book");
    tests::useFolders(root);

    const BookImport bookImport{ open(package), root + "/data/resources", root, package + ".code" };
    Floor floor(bookImport, root);
    floors.compare(
        "opening a book of 400 pages, 5,000 items and 8,000 links", 1.5,
        [&] {
            waitFor(
                ZarnMng::getInstance(), ZarnMng::COMPLETE, [&] { ZarnMng::getInstance().setFile(package); });
            ZarnMng::dispose();
        },
        [&] { floor.run(); });

    const auto small = writePackage(root + "/small", 1000, "WUXA7351");
    // The small and the large one have the same 5,000 entries and differ in the gap: 1,000 bytes
    // against 2 << 30, which is 2,147,483,648. The cast is needed because that doesn't fit into an
    // int.
    const auto large = writePackage(root + "/large", qint64(2) << 30, "WUXA7351");
    const auto foreign = writePackage(root + "/foreign", qint64(2) << 30, "another+");
    floors.compare(
        "a package of 2 GB against a small one", 1.2, [&] { open(large); }, [&] { open(small); });
    floors.compare(
        "the same, written with another cipher", 2, [&] { open(foreign); }, [&] { open(small); });
}
