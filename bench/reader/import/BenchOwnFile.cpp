/*
 * Measures the memory and the longest wait for the screen while a film of 100 MB is imported into
 * an open book. Reading prepares the book, the film and the panel once; importFilm then presses
 * the buttons as a user would and returns when one more film is stored. All rounds share one
 * Reading, so the stored films add up.
 */
#include "Burden.h"
#include "Floor.h"

#include "reader/OpenBook.h"
#include "runtime/system/FileDialog.h"

#include <QApplication>
#include <QDirIterator>

using namespace runtime;

namespace {

constexpr double Size = 100; // MB
constexpr int Rounds = 5;

struct ChosenFile : FileDialog {
    explicit ChosenFile(QString file)
        : file(std::move(file))
    {
    }
    // Answers at once with the fixed path, whatever is asked for, so no dialog holds up the round.
    void ask(Purpose, const QString&, const Chosen& chosen) override { chosen(file); }
    QString file;
};

// The book is open; a user chooses a film, names it and goes on reading while it is stored.
class Reading {
public:
    Reading()
    {
        tests::useFolders(_folder.path());
        tests::writeBook(_folder.filePath("book"), { .pages = 12, .items = 16, .links = 24, .files = 4 });
        tests::packFolder(_folder.filePath("book"), "book");
        _host = tests::showShelf(*_stage, _folder.path());
        tests::openFromShelf(*_host);

        const auto film = _folder.filePath("film.mp4");
        QFile file(film);
        if (!file.open(QIODevice::WriteOnly) || file.write(QByteArray(qsizetype(Size * 1048576), 'x')) < 0)
            qFatal("The film can't be made");
        FileDialog::replace(std::make_unique<ChosenFile>(film));
        waitFor([&] { return _stage->find("bookIndex"); }); // opens with the book
        press("indexBtn");
        // Pressed once for all rounds: importFilm counts on finding fileButton again after each
        // saving.
        press("addResourceBtn");
    }
    ~Reading() { _host->stopReader(); }

    void importFilm()
    {
        // Counted before the buttons are pressed. With two films stored from earlier rounds, the
        // wait ends at the third.
        const auto before = storedFiles();
        press("fileButton");
        press("saveBtn");
        waitFor([&] { return storedFiles() > before; });
        QTest::qWait(100); // its resource is added
    }

private:
    static void waitFor(const std::function<bool()>& condition)
    {
        if (!QTest::qWaitFor(condition, 60'000))
            qFatal("The film never arrives");
    }
    void press(const char* name)
    {
        waitFor([&] { return _stage->find(name); });
        // The view is looked up again after the update, so the click goes to what now bears the
        // name.
        _stage->update();
        _stage->click(*_stage->find(name));
    }
    int storedFiles() const
    {
        int count = 0;
        // The original film lies beside userfiles, not in it, so it isn't counted. A missing
        // folder gives 0.
        for (QDirIterator files(
                 _folder.filePath("userfiles"), { "*.mp4" }, QDir::Files, QDirIterator::Subdirectories);
             files.hasNext(); files.next())
            count++;
        return count;
    }

    QTemporaryDir _folder;
    std::shared_ptr<Stage> _stage = Stage::create();
    std::shared_ptr<reader::BookApp> _host;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    Reading reading;
    std::vector<double> memory, waits;
    for (int round = 0; round < Rounds; ++round) {
        const bench::Burden burden;
        reading.importFilm();
        // 125 MB for the film of 100 MB give 1.25.
        memory.push_back(burden.memory() / Size);
        waits.push_back(burden.longestWait());
    }
    bench::report("a file of 100 MB is imported: memory, in times its size", bench::median(memory), 1.25);
    bench::report("  the longest wait for the screen, in frames", bench::median(waits), 3);
}
