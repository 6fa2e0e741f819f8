/*
 * Loads a user's book list from the local service, downloads packages and checks what is shown,
 * stored and reported, also after failures and restarts. There are two lists: the user's, which
 * follows the service, and the device's, which an administrator sees and which follows the
 * downloaded packages. A restart drops the library's objects but keeps the storage, so what is
 * read afterwards comes from the disk or the service. A failed load first tells an error and then
 * still shows the stored list if there is one.
 */
#include "library/Downloader.h"
#include "library/ErrorMessage.h"
#include "library/NotificationList.h"
#include "library/ProductProxy.h"
#include "library/ServiceTest.h"
#include "runtime/system/Http.h"
#include "runtime/values/Json.h"
#include "support/FullDisk.h"

#include <QBuffer>
#include <QImage>

using namespace library;

namespace {

class ProductsTest : public ServiceTest {
protected:
    ProductsTest()
    {
        publish({ book("1", package(1000)), book("2", package(2000)) });
        signIn();
    }

    void publish(std::vector<service::Product> books)
    {
        published = books;
        service.setProducts(std::move(books));
    }
    // Puts a list into one comparable line per book: a star marks a new book, a caret an available
    // update.
    static QStringList titles(const std::shared_ptr<ProductsVo>& products)
    {
        QStringList titles;
        if (!products)
            return titles;
        for (const auto& product : products->list)
            titles.append(product->title + (product->isNew ? "*" : "") + (product->hasUpdate ? "^" : ""));
        return titles;
    }

    bool download(ProductVo& product)
    {
        // Success needs both an end in time and COMPLETE; a timeout leaves the outcome empty and
        // counts as a failure.
        auto downloader = std::make_shared<Downloader>();
        std::optional<bool> outcome;
        downloader->listen(Downloader::COMPLETE, &facade(), [&] { outcome = true; });
        downloader->listen(Downloader::DOWNLOAD_ERROR, &facade(), [&] { outcome = false; });
        downloader->download(product.URL, product.packageFile());
        return waitFor([&] { return outcome.has_value(); }) && *outcome;
    }
    void downloadFirst(ProductVo& product)
    {
        ASSERT_TRUE(download(product));
        // The download itself only brings the file. These two calls enter the book as downloaded
        // and put it on the device's list.
        proxy().updateProductDownloaded(product);
        proxy().addProductToAdminList(product);
    }
    static ProductProxy& proxy() { return *facade().retrieveProxy<ProductProxy>(); }

    // The same book with another content, a day later.
    void publishUpdate(std::size_t index, const QByteArray& content)
    {
        write(published[index].package, content);
        QFile file(published[index].package);
        // Opened for reading and writing because WriteOnly would empty the file. The time is set
        // after the content, since writing would set it to now.
        ASSERT_TRUE(file.open(QIODevice::ReadWrite));
        file.setFileTime(QDateTime::currentDateTime().addDays(1), QFileDevice::FileModificationTime);
    }

    // With that for the list of records.
    static service::Fault answer(const QByteArray& result)
    {
        // The service wraps its records in this envelope; the argument goes in as raw JSON, so
        // that malformed results can be sent too.
        return { .instead = service::Response{
                     .body = R"({"WebServiceReturn": {"Error": "false", "Result": )" + result + "}}" } };
    }

    std::vector<service::Product> published;
};

TEST_F(ProductsTest, TheListFollowsTheServiceAndKeepsItsOrder)
{
    EXPECT_EQ(titles(load()), QStringList({ "Livre 1*", "Livre 2*" }));
    proxy().updateProductIsNew(*proxy().products()->list[1], false);

    // The service now names the books in the order 3, 2, 1. The known ones keep their places and
    // their marks, and the new one goes to the end.
    publish({ book("3", package(300)), published[1], published[0] });
    EXPECT_EQ(titles(load()), QStringList({ "Livre 1*", "Livre 2", "Livre 3*" }));

    // After the call above, these are books 3 and 2, so it is book 1 that disappears.
    publish({ published[0], published[1] });
    restart();
    signIn();
    EXPECT_EQ(titles(load()), QStringList({ "Livre 2", "Livre 3*" }));
}

TEST_F(ProductsTest, ADownloadedBookStaysOnTheDevice)
{
    auto& product = *load()->list[0];
    EXPECT_FALSE(product.downloaded());
    EXPECT_EQ(product.dataBinary(), "");
    downloadFirst(product);
    EXPECT_EQ(read(product.dataBinary()), package(1000));
    EXPECT_FALSE(product.hasUpdate);

    restart();
    signIn();
    // Stopped only after signing in, because signIn() waits until the network is available.
    service.stop();
    facade().networkAvailable = false;
    const auto known = load();
    EXPECT_TRUE(known->list[0]->downloaded());
    EXPECT_EQ(titles(known), QStringList({ "Livre 1*", "Livre 2*" }));
}

TEST_F(ProductsTest, AnUpdateIsOfferedOnceAndTakenOverInBothLists)
{
    downloadFirst(*load()->list[0]);
    EXPECT_EQ(titles(load()), QStringList({ "Livre 1*", "Livre 2*" }));

    publishUpdate(0, package(1500, 'y'));
    const auto product = load()->list[0];
    EXPECT_TRUE(product->hasUpdate);

    // Cuts the update of 1500 bytes at 700. The old package must survive, as the user may be
    // reading it.
    service.faults().set("/packages/", { .cutAfter = 700 });
    EXPECT_FALSE(download(*product));
    EXPECT_EQ(read(product->dataBinary()), package(1000)); // still readable

    service.faults().clear();
    ASSERT_TRUE(download(*product));
    // Takes over the announced version as the present one. Without this step the stored lists
    // would go on offering the update.
    proxy().updateProductDatabinaryUpdated(*product);
    EXPECT_EQ(read(product->dataBinary()), package(1500, 'y'));

    restart();
    signIn();
    for (const auto& list : { load(), proxy().getStoredAdminProductsData() }) {
        EXPECT_TRUE(list->list[0]->downloaded());
        EXPECT_FALSE(list->list[0]->hasUpdate);
        // The product object from before the restart still holds the announced version, so it can
        // serve for the comparison.
        EXPECT_EQ(list->list[0]->LastModified, product->newLastModified);
    }
}

TEST_F(ProductsTest, AFirstDownloadTakesTheVersionAnnouncedLast)
{
    load();
    // The version changes between the first reading of the list and the first download. What is
    // then fetched is already the new content, so no update may be offered afterwards.
    publishUpdate(0, package(1500));
    const auto product = load()->list[0];
    EXPECT_TRUE(product->hasUpdate); // since the list was first read
    downloadFirst(*product);
    EXPECT_EQ(titles(load()), QStringList({ "Livre 1*", "Livre 2*" }));
}

TEST_F(ProductsTest, AnAdministratorSeesWhatLiesOnTheDevice)
{
    downloadFirst(*load()->list[1]);
    facade().currentUser = UserVo::administrator();
    const auto device = load();
    EXPECT_EQ(titles(device), QStringList("Livre 2"));

    // Holds its own reference, because the removal takes the product out of the very list it was
    // found in.
    auto product = device->list[0];
    EXPECT_TRUE(proxy().removeProductFromDevice(*product));
    EXPECT_FALSE(product->downloaded());
    EXPECT_TRUE(device->list.empty());
    EXPECT_EQ(proxy().products()->list.size(), 2u); // the user still has the book
}

TEST_F(ProductsTest, AnAdministratorSeesABookThatCameJustBeforeASuddenEnd)
{
    // Only the file arrives and neither list is told, as when the program ends right after the
    // download. The next load has to bring the device's list up to date from what lies on the
    // disk.
    ASSERT_TRUE(download(*load()->list[1]));
    restart();
    signIn();
    publish({ published[0] }); // and the user has lost it since
    load();
    EXPECT_EQ(titles(proxy().getStoredAdminProductsData()), QStringList("Livre 2"));
}

TEST_F(ProductsTest, ABookThatCannotBeRemovedStaysInTheDevicesList)
{
    const auto product = load()->list[0];
    downloadFirst(*product);
    QFile::remove(product->packageFile());
    // A folder with something in it takes the place of the package, so deleting it as a file
    // fails. The entry must stay, or the administrator could not try again.
    QDir().mkpath(product->packageFile() + "/in the way");

    EXPECT_FALSE(proxy().removeProductFromDevice(*product));
    EXPECT_EQ(proxy().adminProducts()->list.size(), 1u);
}

TEST_F(ProductsTest, AfterAFailureTheKnownBooksAreShownAllTheSame)
{
    const auto known = titles(load());
    // A refusal carries its own text to the user; the other failures give the general message. A
    // list whose only record is unusable counts as a failure and not as an empty list.
    const std::pair<service::Fault, QString> cases[] = {
        { service::Fault::signInPage(), ErrorMessage::ERRROR_5 },
        { { .instead = service::Response::ofStatus(500) }, ErrorMessage::ERRROR_5 },
        { service::Fault::refusal("Compte fermé."), "Compte fermé." },
        { answer("{}"), ErrorMessage::ERRROR_5 },
        { answer("null"), ErrorMessage::ERRROR_5 },
        { answer(R"([{"EAN13": "1"}])"), ErrorMessage::ERRROR_5 },
    };
    for (const auto& [fault, message] : cases) {
        service.faults().set("/plax.php/UserGetProducts", fault);
        // Set in each round so that the service is really asked, whatever the round before has
        // left here.
        facade().networkAvailable = true;
        EXPECT_EQ(titles(load()), known);
        EXPECT_EQ(error, message);
    }

    // An empty list is a valid answer and is shown as such, yet the offline load below still finds
    // the books that were stored before.
    service.faults().set("/plax.php/UserGetProducts", answer("[]"));
    EXPECT_EQ(titles(load()), QStringList()); // a user without books
    facade().networkAvailable = false;
    service.faults().clear();
    EXPECT_EQ(titles(load()), known);

    // Without a stored list there is nothing to fall back on, so only the error is told.
    freshStorage();
    signIn();
    service.faults().set("/plax.php/UserGetProducts", service::Fault::signInPage());
    EXPECT_FALSE(load());
    EXPECT_EQ(error, ErrorMessage::ERRROR_5);
}

TEST_F(ProductsTest, ASilentServiceKeepsNobodyFromHisBooks)
{
    const auto known = titles(load());
    // The limit is shared by the whole process, so it has to be put back to 30 seconds at the end.
    runtime::http::setPatience(std::chrono::milliseconds(300));
    service.faults().set("/plax.php/UserGetProducts", { .stallAfter = 10 });
    EXPECT_EQ(titles(load()), known);
    EXPECT_EQ(error, ErrorMessage::ERRROR_5);
    runtime::http::setPatience(std::chrono::seconds(30));
}

TEST_F(ProductsTest, AFullDiskIsToldAndHidesNoBook)
{
    load();
    publish({ published[0], published[1], book("3", package(300)) });
    {
        // So small a limit that the new list cannot be stored. It still appears on the screen,
        // together with the error, and the block ends the limit before the restart.
        const FullDisk fullDisk(16);
        EXPECT_EQ(titles(load()), QStringList({ "Livre 1*", "Livre 2*", "Livre 3*" }));
        EXPECT_EQ(error, ErrorMessage::ERRROR_4);
    }
    restart();
    signIn();
    facade().networkAvailable = false;
    // Book 3 was never stored, but the list from before is intact: a failed write must not damage
    // what it was to replace.
    EXPECT_EQ(titles(load()), QStringList({ "Livre 1*", "Livre 2*" })); // as it was before
}

TEST_F(ProductsTest, AListForWhoHasLeftReachesNobody)
{
    service.faults().set("/plax.php/UserGetProducts", { .delay = std::chrono::milliseconds(200) });
    const auto good = hear(NotificationList::LOAD_PRODUCTS_SUCCESS);
    const auto bad = hear(NotificationList::LOAD_PRODUCTS_FAILED);
    facade().sendNotification(NotificationList::LOAD_PRODUCT);
    // The user leaves while the answer is still 200 ms away. The wait of 400 ms below covers its
    // arrival, and it must neither be announced nor stored.
    facade().retrieveProxy<UserProxy>()->removeUser();
    facade().currentUser.reset();

    QTest::qWait(400);
    EXPECT_TRUE(good->empty());
    EXPECT_TRUE(bad->empty());
    EXPECT_FALSE(proxy().getStoredProductsData());
}

TEST_F(ProductsTest, ACoverIsFetchedOnceAndOnlyKeptAsAPicture)
{
    QImage picture(8, 8, QImage::Format_RGB32);
    picture.fill(Qt::red);
    QBuffer jpeg;
    picture.save(&jpeg, "JPG");
    published[0].coverBytes = jpeg.data();
    // Not a picture, as when a server sends a page in its place; this cover must keep its web
    // address.
    published[1].coverBytes = "<html>";
    publish(published);
    const auto products = load();

    // The web address is given at once while the picture is fetched in the background. Later calls
    // return the local file when it is there.
    for (const auto& product : products->list)
        EXPECT_EQ(
            product->getProductThumb(), service.address() + "/media/imgArticle/" + product->EAN13 + ".jpg");
    const auto isLocal = [](ProductVo& product) {
        return QUrl(product.getProductThumb()).isLocalFile();
    };
    EXPECT_TRUE(waitFor([&] { return isLocal(*products->list[0]); }));
    EXPECT_EQ(QImage(QUrl(products->list[0]->getProductThumb()).toLocalFile()).size(), picture.size());
    EXPECT_FALSE(isLocal(*products->list[1]));

    // A name that leads out of the folder is neither read nor written.
    products->list[0]->image = "/../../etc/../../../../../../../etc/hostname";
    EXPECT_FALSE(isLocal(*products->list[0]));
    products->list[0]->image = "";
    EXPECT_EQ(products->list[0]->getProductThumb(), "");
}

TEST_F(ProductsTest, LeavesOutRecordsThatDescribeNoBook)
{
    // The EAN13 becomes a folder name, so an empty one or one with a way upwards is refused.
    // Records without a header, without an entry, or that are no object at all are skipped, and
    // the good ones around them stay.
    const auto records = runtime::json::parse(QStringLiteral(R"([
        {"EAN13": "1", "URLHeader": {}, "EntryQuarvo": [{"TETITISC": "good"}]},
        {"EAN13": "2", "EntryQuarvo": [{}]},
        {"EAN13": "3", "URLHeader": {}, "EntryQuarvo": []},
        {"EAN13": "..", "URLHeader": {}, "EntryQuarvo": [{}]},
        {"EAN13": "../4", "URLHeader": {}, "EntryQuarvo": [{}]},
        {"EAN13": "", "URLHeader": {}, "EntryQuarvo": [{}]},
        {"URLHeader": {}, "EntryQuarvo": [{}]},
        7,
        {"EAN13": "5", "URLHeader": {"Last-Modified": "\u00ff\u00ff\u00ff"}, "EntryQuarvo": [{"TETITISC": "last"}]}
    ])"));
    EXPECT_EQ(titles(ProductsVo::createFromJSon(*records)), QStringList({ "good", "last" }));

    // The marker of a version stays in the folder of its product, whatever the version's text.
    untilStored();
    // The version text goes into the file name as Base64. Its three FF bytes give four slashes,
    // which would be folder separators, so underscores take their place.
    const QDir folder(runtime::storageFolder() + "/databinary/5");
    EXPECT_EQ(folder.entryList(QDir::AllEntries | QDir::NoDotAndDotDot), QStringList("____.version"));
}

TEST_F(ProductsTest, TellsTheSizeInWholeMegabytes)
{
    ProductVo product;
    product.EAN13 = "9";
    // The size is rounded down: 3145728 is exactly 3 times 1048576, while one byte less than a
    // megabyte gives 0. A text that is no number gives no size.
    const std::pair<const char*, const char*> announced[] = {
        { "3145728", "3 Mo" },
        { "1048575", "0 Mo" },
        { "", "" },
        { "big", "" },
    };
    for (const auto& [length, size] : announced) {
        product.ContentLength = length;
        EXPECT_EQ(product.filesize(), size) << length;
    }

    QDir().mkpath(QFileInfo(product.packageFile()).path());
    // Once the package is there its real length counts, and the last row's "big" no longer
    // matters: 2097153 bytes are 2 Mo.
    write(product.packageFile(), QByteArray(2 * 1048576 + 1, 'x'));
    EXPECT_EQ(product.filesize(), "2 Mo");

    // Without an announced size there is nothing to compare with.
    EXPECT_TRUE(product.downloaded());
    EXPECT_FALSE(product.hasUpdate);
    product.ContentLength = "1";
    // This call comes first on purpose: downloaded() compares the file with the announced length
    // and sets hasUpdate on the way. Here 2097153 bytes differ from the announced 1.
    EXPECT_TRUE(product.downloaded());
    EXPECT_TRUE(product.hasUpdate);
}

} // namespace
