#include "Damage.h"
#include "Target.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QFileInfo>

#include <ctime>
#include <sys/resource.h>

// Damages the target's seeds and lets it read them, for some seconds. What breaks the reader stays behind
// in a file, which the same program reads again when it is given its name.
//
//     fuzz_movies [SECONDS | FILE]
namespace {

#ifdef __SANITIZE_ADDRESS__
constexpr double MostSeconds = 15;
constexpr long MostMegabytes = 4096; // freed memory is kept to watch it
#else
constexpr double MostSeconds = 1;
constexpr long MostMegabytes = 256;
#endif

double secondsWorked()
{
    return double(std::clock()) / CLOCKS_PER_SEC;
}

long megabytesUsed()
{
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss / 1024;
}

// False when the target takes too much.
bool reads(const QByteArray& bytes)
{
    static const long atStart = megabytesUsed();
    const auto start = secondsWorked();
    fuzz::read(bytes);
    const auto seconds = secondsWorked() - start;
    const auto megabytes = megabytesUsed() - atStart;
    if (seconds <= MostSeconds && megabytes <= MostMegabytes)
        return true;
    std::fprintf(stderr, "took %.1f seconds and %ld MB\n", seconds, megabytes);
    return false;
}

// What breaks the reader, or holds it up, stays behind in the file.
bool tries(const QByteArray& bytes, const QString& name)
{
    QFile file(name);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        qFatal("%s can't be written", qUtf8Printable(name));
    file.close();
    if (reads(bytes))
        return file.remove();
    std::fprintf(stderr, "see %s\n", qUtf8Printable(name));
    return false;
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    const auto argument = application.arguments().value(1, "3");
    if (QFile file(argument); file.open(QIODevice::ReadOnly))
        return reads(file.readAll()) ? 0 : 1;

    constexpr double Quick = 0.05; // seconds; slow ones are read once, not damaged again and again
    const auto name = QFileInfo(application.applicationFilePath()).fileName() + ".input";
    std::vector<QByteArray> quick;
    for (const auto& seed : fuzz::seeds()) {
        const auto start = secondsWorked();
        if (!tries(seed, name))
            return 1;
        if (secondsWorked() - start < Quick || quick.empty())
            quick.push_back(seed);
    }

    fuzz::Damage damage(std::move(quick));
    int count = 0;
    for (QElapsedTimer timer((timer.start(), timer)); timer.elapsed() < 1000 * argument.toDouble(); ++count) {
        if (!tries(damage.next(), name))
            return 1;
    }
    std::printf("%d damaged files read\n", count);
    return 0;
}
