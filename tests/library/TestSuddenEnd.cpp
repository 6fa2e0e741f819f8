/*
 * Kills a process in the middle of updating a book and checks that the storage it leaves can still
 * be used. The test process signs in and loads one book; the death test starts a second process,
 * which takes over that storage and updates until SIGKILL ends it. Then the first process restarts
 * the application on the same storage and reads the user, the list and the book.
 */
#include "library/Downloader.h"
#include "library/ProductProxy.h"
#include "library/ServiceTest.h"

#include <csignal>
#include <thread>

using namespace library;

namespace {

const QByteArray Killed = "TESSARO_TEST_KILLED"; // set for the process that will be killed: its storage

// The application updates a book again and again, in a process of its own, and is killed at some moment.
// What it leaves behind is read here.
class SuddenEndTest : public ServiceTest {
protected:
    SuddenEndTest()
    {
        // In this style the child runs the program anew, so this constructor runs there too and
        // has to tell the two processes apart.
        GTEST_FLAG_SET(death_test_style, "threadsafe");
        if (qEnvironmentVariableIsSet(Killed)) {
            qputenv("TESSARO_STORAGE", qgetenv(Killed));
            // The child must not sign in or load again, as that would change the storage under
            // test.
            return;
        }
        qputenv(Killed, runtime::storageFolder().toUtf8());
        qputenv("TMPDIR", QFile::encodeName(folder.path())); // what it leaves there goes with this folder
        service.setProducts({ book("1", NewBook) });
        signIn();
        load();
    }
    void TearDown() override
    {
        // Left set, it would make a later test in this process take itself for the child.
        qunsetenv(Killed);
        qunsetenv("TMPDIR");
        ServiceTest::TearDown();
    }

    static std::shared_ptr<ProductVo> product()
    {
        const auto products = facade().retrieveProxy<ProductProxy>()->getStoredProductsData();
        return products && !products->list.empty() ? products->list[0] : nullptr;
    }

    static void updateUntilKilledAfter(std::chrono::milliseconds time)
    {
        // SIGKILL ends the whole process, whichever thread raises it, and no destructor or handler
        // can tidy up.
        std::thread([time] {
            std::this_thread::sleep_for(time);
            std::raise(SIGKILL);
        }).detach();
        for (;;) {
            bool isComplete = false;
            auto downloader = std::make_shared<Downloader>();
            downloader->listen(Downloader::COMPLETE, &facade(), [&] { isComplete = true; });
            downloader->download(product()->URL, product()->packageFile());
            waitFor([&] { return isComplete; });
            facade().retrieveProxy<ProductProxy>()->updateProductDatabinaryUpdated(*product());
        }
    }

    // The two books differ in size and content, so a mixture or a cut file equals neither.
    const QByteArray OldBook = package(8'000'000, 'o');
    const QByteArray NewBook = package(9'000'000, 'n');
};

TEST_F(SuddenEndTest, LeavesTheUserHisListAndAWholeBook)
{
    // Several delays let the kill fall at different moments of an update.
    for (const int time : { 5, 20, 40, 80, 160 }) {
        write(product()->packageFile(), OldBook);
        EXPECT_EXIT(
            updateUntilKilledAfter(std::chrono::milliseconds(time)), testing::KilledBySignal(SIGKILL), "");

        restart();
        ASSERT_TRUE(storedUser()) << time;
        ASSERT_TRUE(product()) << time;
        const auto left = read(product()->dataBinary());
        EXPECT_TRUE(left == OldBook || left == NewBook) << time << ": " << left.size();
        const QDir folder = QFileInfo(product()->packageFile()).dir();
        // No partly written file may remain beside the book.
        EXPECT_EQ(folder.entryList({ "datas*" }), QStringList("datas.binary")) << time;
    }
}

} // namespace
