/*
 * Downloads a package of 10 MB from the local service and checks the events, the progress and the
 * files that remain. The fixture records the events as text in the order in which they arrive, and
 * the tests wait on that record. A good run ends with complete, a failed one with ioError followed
 * by downloadError. The target file changes only after a complete download; until then an earlier
 * package stays readable.
 */
#include "library/Downloader.h"
#include "library/ServiceTest.h"
#include "support/FullDisk.h"

using namespace library;

namespace {

constexpr qsizetype Mega = 1024 * 1024;

class DownloaderTest : public ServiceTest {
protected:
    DownloaderTest()
    {
        service.setProducts({ book("1", package(10 * Mega)) });
        address = service.address() + "/packages/1.zarn";
    }

    // Writes down what the downloader sends.
    std::shared_ptr<Downloader> start(const QString& from)
    {
        auto downloader = std::make_shared<Downloader>();
        // PROGRESS is left out here and recorded apart, since the number of blocks varies and
        // would spoil the exact comparison of events.
        for (const auto& type :
            { Downloader::OPEN, Downloader::COMPLETE, Downloader::IO_ERROR, Downloader::DOWNLOAD_ERROR })
            downloader->listen(type, &facade(), [this](auto& event) { events.append(event.type().text()); });
        downloader->listen(Downloader::PROGRESS, &facade(), [this](auto& event) {
            progress.emplace_back(
                event.info()["bytesLoaded"].toNumber(), event.info()["bytesTotal"].toNumber());
        });
        downloader->download(from, file);
        return downloader;
    }
    // An ioError alone is not the end, because downloadError still follows it.
    bool hasEnded() const { return events.contains("complete") || events.contains("downloadError"); }
    QStringList filesBeside() const { return QDir(QFileInfo(file).path()).entryList(QDir::Files); }

    QString address;
    QString file = folder.filePath("databinary/1/datas.binary");
    QStringList events;
    std::vector<std::pair<double, double>> progress;
};

TEST_F(DownloaderTest, BringsAPackageBlockByBlock)
{
    const auto downloader = start(address);
    ASSERT_TRUE(waitFor([&] { return hasEnded(); }));

    EXPECT_EQ(events, QStringList({ "open", "complete" }));
    EXPECT_EQ(read(file), package(10 * Mega));
    EXPECT_EQ(filesBeside(), QStringList("datas.binary"));
    // Several reports prove that the package came in blocks and not in one piece at the end.
    ASSERT_GE(progress.size(), 3u);
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_EQ(progress.back(), std::pair(10.0 * Mega, 10.0 * Mega));
}

TEST_F(DownloaderTest, KeepsThePackageThatWasThereWhateverGoesWrong)
{
    struct Case {
        const char* name;
        service::Fault fault;
        QString address;
    };
    // Among the faults are answers that look like a success, such as a sign-in page or a 204, and
    // addresses that lead to local files.
    const Case cases[] = {
        { "cut line", { .cutAfter = 6 * Mega }, address },
        { "too short", { .wrongLength = 1000 }, address },
        { "too long", { .wrongLength = -1000 }, address },
        { "sign-in page", service::Fault::signInPage(), address },
        { "server error", { .instead = service::Response::ofStatus(503) }, address },
        { "no content", { .instead = service::Response::ofStatus(204) }, address },
        { "led to a file", { .instead = service::Response::redirect("file:///etc/hostname") }, address },
        { "not there", {}, service.address() + "/packages/2.zarn" },
        { "nobody answers", {}, "http://127.0.0.1:1/1.zarn" },
        { "a file", {}, "file://" + folder.filePath("1.zarn") },
        { "no address", {}, "" },
    };
    // The folder has to be made by hand because the old package is placed before any download has
    // run.
    QDir().mkpath(QFileInfo(file).path());
    write(file, "old");

    for (const auto& test : cases) {
        service.faults().clear();
        service.faults().set("/packages/", test.fault);
        events.clear();
        const auto downloader = start(test.address);
        ASSERT_TRUE(waitFor([&] { return hasEnded(); })) << test.name;
        // Only the last two events are compared, since an open may come before them, depending on
        // how far the connection got.
        EXPECT_EQ(events.mid(events.size() - 2), QStringList({ "ioError", "downloadError" })) << test.name;
        // The partial file may disappear a little after the last event, so this waits instead of
        // checking once.
        EXPECT_TRUE(waitFor([&] { return filesBeside() == QStringList("datas.binary"); })) << test.name;
        EXPECT_EQ(read(file), "old") << test.name;
    }
}

TEST_F(DownloaderTest, GivesUpAfterAMinuteOfSilence)
{
    service.faults().set("/packages/", { .stallAfter = 5 * Mega });
    const auto downloader = start(address);
    // Waits until all that the service will send has arrived, so that the silence begins here.
    ASSERT_TRUE(waitFor([&] { return !progress.empty() && progress.back().first == 5 * Mega; }));

    runtime::FrameClock::instance().step(std::chrono::seconds(50));
    EXPECT_FALSE(hasEnded());
    // Now 61 seconds have passed since the last block, just over the minute; at 50 the download
    // still had to be alive.
    runtime::FrameClock::instance().step(std::chrono::seconds(11));
    EXPECT_EQ(events, QStringList({ "open", "ioError", "downloadError" }));
}

TEST_F(DownloaderTest, AFullDiskEndsItAsAFailure)
{
    // The limit is reached in the middle of the package, after the download has opened and written
    // blocks. It is lifted again before the results are checked.
    std::optional<FullDisk> fullDisk(6 * Mega);
    const auto downloader = start(address);
    EXPECT_TRUE(waitFor([&] { return hasEnded(); }));
    fullDisk.reset();

    EXPECT_EQ(events, QStringList({ "open", "ioError", "downloadError" }));
    // No earlier package lay here, so the folder must end up empty.
    EXPECT_TRUE(waitFor([&] { return filesBeside().isEmpty(); }));
}

TEST_F(DownloaderTest, StoppedFromOutsideItSendsNothingMore)
{
    // At this speed the 10 MB take half a second, which leaves time to stop in the middle and
    // makes the 700 ms below long enough.
    service.faults().set("/packages/", { .bytesPerSecond = 20 * Mega });
    const auto downloader = start(address);
    ASSERT_TRUE(waitFor([&] { return !progress.empty(); }));
    downloader->externalError();

    // Drops what came up to and during the stop; only later events would be a mistake.
    events.clear();
    QTest::qWait(700); // longer than the rest would take
    EXPECT_TRUE(events.isEmpty());
    EXPECT_TRUE(filesBeside().isEmpty());
}

} // namespace
