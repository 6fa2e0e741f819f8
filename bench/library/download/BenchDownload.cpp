/*
 * Times the downloader on a package of 1 GB against curl fetching the same one. The program starts
 * itself again with --serve; that process writes the package, serves it and prints its address,
 * which the parent reads before the first round. In each round the application downloads first and
 * its burden is read, then curl and sync do the same work. The medians are reported.
 */
#include "Burden.h"
#include "Floor.h"

#include "library/Downloader.h"
#include "service/PublisherService.h"

#include <QApplication>
#include <QEventLoop>
#include <QProcess>
#include <QTemporaryDir>

#include <iostream>

using library::Downloader;

namespace {

constexpr qint64 PackageSize = 1'000'000'000;
constexpr int Rounds = 5;

// The service in a process of its own, as on a real network: what it needs isn't the application's.
int serve(const QString& folder)
{
    service::Product book{ .ean13 = "1", .package = folder + "/package" };
    QFile package(book.package);
    if (!package.open(QIODevice::WriteOnly))
        return 1;
    // The loop stops at 999,000,000 bytes, as one more block would no longer stay below the size.
    // Then come 999,745 times z and the 255 bytes of the trailer, which makes exactly
    // 1,000,000,000.
    const QByteArray block(1'000'000, 'z'), trailer = QByteArray(44, 'A') + QByteArray(211, '~');
    while (package.size() + block.size() < PackageSize)
        package.write(block);
    package.write(QByteArray(PackageSize - package.size() - trailer.size(), 'z') + trailer);
    package.close();

    service::PublisherService service({ book });
    service.start();
    // endl flushes the line the parent waits for. It comes after the package is complete, so the
    // parent's minute has to cover the writing too.
    std::cout << service.address().toStdString() << std::endl;
    return QCoreApplication::exec();
}

void download(const QString& address, const QString& file)
{
    runtime::Owner owner;
    QEventLoop loop;
    auto downloader = std::make_shared<Downloader>();
    // Both listeners are in place before the download starts, so neither outcome is missed.
    downloader->listen(Downloader::COMPLETE, &owner, [&] { loop.quit(); });
    downloader->listen(Downloader::DOWNLOAD_ERROR, &owner, [] { qFatal("The download failed"); });
    downloader->download(address, file);
    loop.exec();
}

void run(const QString& program, const QStringList& arguments)
{
    if (QProcess::execute(program, arguments) != 0)
        qFatal("%s failed", qPrintable(program));
}

template <class Work>
double timeOf(Work work)
{
    QElapsedTimer watch;
    watch.start();
    work();
    return double(watch.elapsed());
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    if (argc > 2 && QByteArray(argv[1]) == "--serve")
        return serve(argv[2]);

    const QTemporaryDir folder;
    QProcess server;
    server.start(QCoreApplication::applicationFilePath(), { "--serve", folder.path() });
    server.waitForReadyRead(60'000);
    const auto address = QString::fromLatin1(server.readLine().trimmed()) + "/packages/1.zarn";

    const auto file = folder.filePath("datas.binary");
    std::vector<double> ratios, memory, frames;
    for (int round = 0; round < Rounds; ++round) {
        const bench::Burden burden;
        const auto own = timeOf([&] { download(address, file); });
        memory.push_back(burden.memory());
        frames.push_back(burden.longestWait());
        QFile::remove(file);
        const auto floor = timeOf([&] {
            run("curl", { "--silent", "--output", file, address });
            run("sync", { file }); // as the application does with its own
        });
        QFile::remove(file);
        // 5,000 ms against 4,000 ms give 1.25.
        ratios.push_back(own / floor);
    }
    bench::report("a package of 1 GB arrives, against curl", bench::median(ratios), 1.25);
    bench::report("  memory meanwhile, in MB beyond the idle application", bench::median(memory), 50);
    bench::report("  the longest wait for the screen, in frames", bench::median(frames), 3);

    server.kill();
    // The server has to be gone before the folder, declared first and so destroyed last, is
    // removed.
    server.waitForFinished();
}
