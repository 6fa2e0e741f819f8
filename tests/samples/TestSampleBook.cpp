/*
 * Imports the book that the build makes and compares what the database, the log and the book's own
 * files say of it. The suite opens the book once in a temporary folder, and its tests only read
 * from the shared database and the one ZarnMng. Most of them query file names and then ask the
 * manager for those files. The tests outside the suite read the build's products and learning
 * types without the imported book.
 */
#include "books/Database.h"
#include "books/Logger.h"
#include "books/PathUtil.h"
#include "books/ZarnMng.h"
#include "engine/exercises/format/older/YemParser.h"

#include "runtime/movies/Movie.h"
#include "runtime/values/Json.h"
#include "runtime/values/Xml.h"
#include "service/Product.h"

#include "MadeBook.h"

#include <QDir>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace books;
using namespace runtime;
using runtime::movies::Movie;

namespace {

// The book that the build makes, opened once for all tests.
class SampleBook : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        _folder = std::make_unique<QTemporaryDir>();
        // The logs and the database are later looked for in this folder, so it is set before the
        // manager is first fetched.
        tests::useFolders(_folder->path());
        auto& manager = ZarnMng::getInstance();
        Owner owner;
        // Both listeners write here, and an empty text means that nothing has come yet. The wait
        // below thus ends on an error, too, and the comparison after it shows the error's text.
        // The listeners hold this local by reference, so they must not be called once this method
        // is over.
        QString outcome;
        manager.listen(ZarnMng::COMPLETE, &owner, [&] { outcome = "complete"; });
        manager.listen(ZarnMng::ERROR, &owner, [&](auto& event) { outcome = event.info().toText(); });
        manager.setFile(TESSARO_BUILD "/samples/terre.zarn");
        ASSERT_TRUE(QTest::qWaitFor([&] { return !outcome.isEmpty(); }));
        ASSERT_EQ(outcome, "complete");
        ASSERT_TRUE(_database.open(_folder->filePath("db")));
    }

    static void TearDownTestSuite()
    {
        // The database is closed and the single instances are disposed of before the folder goes,
        // as resetting it deletes the files in it.
        _database.close();
        ZarnMng::dispose();
        Logger::dispose();
        PathUtil::dispose();
        _folder.reset();
    }

    static Value rows(const QString& sql) { return _database.query(sql).value(); }

    // Joins the text of the files in the log folder; without any file the result is empty.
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
    // Static, because the test framework makes a new object of this class for each test, while the
    // book is to be opened only once.
    static inline std::unique_ptr<QTemporaryDir> _folder;
    static inline Database _database;
};

std::vector<Value> learningTypes()
{
    QFile file(TESSARO_BUILD "/data/resources/learning_types.json");
    EXPECT_TRUE(file.open(QIODevice::ReadOnly));
    return json::parse(file.readAll()).value().items();
}

} // namespace

TEST_F(SampleBook, isImportedWithoutALoggedError)
{
    // An empty log would pass the two checks below without proving anything.
    EXPECT_FALSE(log().isEmpty());
    EXPECT_FALSE(log().contains("error", Qt::CaseInsensitive)) << qPrintable(log());
    EXPECT_FALSE(log().contains("NULL")) << qPrintable(log());
}

TEST_F(SampleBook, hasEveryKindOfResourceThatABookCanHold)
{
    QStringList kinds;
    // The alias gives the column the name by which the rows are read below. Resources without a
    // learning type do not count.
    const auto found = rows("SELECT DISTINCT resource_type_code AS code FROM resources "
                            "JOIN resource_types ON resource_type_id = resource_types.id "
                            "WHERE learning_type_id IS NOT NULL");
    for (const auto& row : found.items())
        kinds.append(row["code"].toText());
    for (const char* kind :
        { "audio", "video", "img", "exercise", "link_web", "external", "browser", "karaoke", "crop", "ina" })
        EXPECT_TRUE(kinds.contains(kind)) << kind;
    const auto& book = ZarnMng::getInstance();
    EXPECT_TRUE(book.hasAuthors() && book.hasCredits() && book.hasPartners());
    EXPECT_FALSE(book.special_chars().isNull());
}

TEST_F(SampleBook, hasItsFiles)
{
    const auto assets = rows("SELECT filename FROM assets WHERE filename LIKE 'zarn:/%'").items();
    // Without a lower bound, an empty result would skip the loop and pass.
    EXPECT_GT(assets.size(), 80u);
    for (const auto& asset : assets) {
        // Cuts off "zarn:/", which is six characters long, and leaves the path within the book.
        const auto path = asset["filename"].toText().mid(6);
        const auto& book = ZarnMng::getInstance();
        // A path that ends with a slash names a folder, which must hold something; other paths
        // must be files.
        if (path.endsWith('/'))
            EXPECT_FALSE(book.getDirContent(path).isEmpty()) << qPrintable(path);
        else
            EXPECT_TRUE(book.getFile(path)) << qPrintable(path);
    }
}

TEST_F(SampleBook, isDrawnInMovies)
{
    const auto pages = rows("SELECT filename FROM assets WHERE use LIKE 'page_swf%'").items();
    EXPECT_EQ(pages.size(), 13u + 3u); // spreads, and three with solutions
    for (const auto& page : pages) {
        QString error;
        const auto movie
            = Movie::read(*ZarnMng::getInstance().getFile(page["filename"].toText().mid(6)), &error);
        ASSERT_TRUE(movie) << qPrintable(page["filename"].toText() + ": " + error);
        EXPECT_EQ(movie->size(), QSizeF(1680, 1120));
    }
}

// What an exercise or a gallery names lies beside it, and the exercises of the older format can be read.
TEST_F(SampleBook, hasSoundExercisesAndGalleries)
{
    const auto& book = ZarnMng::getInstance();
    // The gallery is added by hand, since the query finds only files called exercice.xml.
    QStringList files{ "ressources/galerie/galerie.xml" };
    const auto exercises = rows("SELECT filename FROM assets WHERE filename LIKE '%/exercice.xml'");
    for (const auto& row : exercises.items())
        files.append(row["filename"].toText().mid(6));
    EXPECT_GT(files.size(), 20);
    for (const auto& file : files) {
        const auto root = XmlNode::parse(*book.getFile(file));
        ASSERT_TRUE(root) << qPrintable(file);
        // A filled "tipo" element marks the older format. Only such files must pass the parser
        // below; for the others the check holds at once.
        const bool isOlder = !root->childText(u"tipo").isEmpty();
        EXPECT_TRUE(!isOlder || engine::YemParser::parse(*root)) << qPrintable(file);
        // Drops the last part of the path: "ressources/galerie/galerie.xml" gives
        // "ressources/galerie/".
        const auto folder = file.section('/', 0, -2) + '/';
        for (const char* name : { "src", "image", "background_image", "bgimage", "exeimg" }) {
            for (const auto& node : root->descendants(QString(name))) {
                // The name is taken from the attribute, or else from the element's text. An
                // element with a "src" child counts as empty here, because that child is visited
                // by itself under the name "src".
                const auto picture = node->attribute(u"src", node->child(u"src") ? "" : node->text());
                EXPECT_TRUE(picture.isEmpty() || book.getFile(folder + picture))
                    << qPrintable(file + picture);
            }
        }
    }
}

TEST_F(SampleBook, placesItsButtonsOnThePages)
{
    const auto links = rows("SELECT details FROM links WHERE details IS NOT NULL").items();
    EXPECT_GT(links.size(), 40u);
    // Places are measured on a scale from 0 to 100, and a button must end within it: one at x 90
    // with a width of 15 would reach 105 and fail.
    for (const auto& link : links) {
        const auto place = json::parse(link["details"].toText()).value();
        EXPECT_GE(place["x"].toNumber(), 0);
        EXPECT_GE(place["y"].toNumber(), 0);
        EXPECT_LE(place["x"].toNumber() + place["width"].toNumber(), 100);
        EXPECT_LE(place["y"].toNumber() + place["height"].toNumber(), 100);
    }
}

TEST(SampleProducts, offerTheBookFirst)
{
    const auto products = service::readProducts(TESSARO_BUILD "/samples");
    // The list is tested before it is looked into, and an assertion ends the test here, so front()
    // is not called on an empty one.
    ASSERT_TRUE(products && !products->empty());
    EXPECT_TRUE(QFileInfo(products->front().package).isFile());
    EXPECT_FALSE(QImage(products->front().cover).isNull());
}

// What the user makes counts as one of these; lessons and maps are looked for by their ids.
TEST(DataFiles, haveTheLearningTypesThatTheEngineGives)
{
    QHash<QString, int> ids;
    for (const auto& type : learningTypes())
        ids.insert(type["learning_type_code"].toText(), int(type["id"].toInt()));
    // A missing code gives 0 from the hash, so it fails here as a wrong id does.
    EXPECT_EQ(ids.value("lesson"), 7);
    EXPECT_EQ(ids.value("cmap"), 9);
    for (const char* code : { "audio", "video", "img", "text", "external", "link_web", "karaoke", "zoom" })
        EXPECT_TRUE(ids.contains(code)) << code;
}

TEST(DataFiles, haveAnIconForEveryLearningType)
{
    const auto types = learningTypes();
    // The exact count also keeps an empty list from passing the loops below; a new learning type
    // has to be counted here.
    EXPECT_EQ(types.size(), 19u);
    for (const auto& type : types) {
        for (const auto& asset : type["resource"]["assets"].items()) {
            QFile icon(TESSARO_BUILD "/data/resources/" + asset["filename"].toText());
            // An icon that cannot be opened ends the test, while one that is no movie is noted and
            // the loop goes on.
            ASSERT_TRUE(icon.open(QIODevice::ReadOnly)) << qPrintable(icon.fileName());
            EXPECT_TRUE(Movie::read(icon.readAll())) << qPrintable(icon.fileName());
        }
    }
}
