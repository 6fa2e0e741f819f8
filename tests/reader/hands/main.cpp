/*
 * Runs the reader on a sample book in a temporary folder and lets random hands use it, sitting
 * after sitting. Reading opens the book, has the hands act, moves the clock after each act and
 * searches the visible labels for missing values; then it leaves the book and looks for damaged
 * files. After some sittings it also plays what was made and compares the saved work before and
 * after. Faults are collected and turn the exit code to 1, while a reader that is stuck ends the
 * run with an exception.
 */
#include "Hands.h"
#include "StandIns.h"

#include "engine/events/Ask.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/events/ResourceRow.h"
#include "engine/players/base/Player.h"
#include "reader/OpenBook.h"
#include "runtime/components/Label.h"
#include "runtime/events/Background.h"
#include "runtime/events/Guard.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/values/Json.h"

#include <QApplication>
#include <QDialog>
#include <QRegularExpression>
#include <QWidget>

using namespace runtime;
using namespace std::chrono_literals;
using engine::BookApplicationEvent;
using engine::BookNavigationEvent;

namespace {

// Lets the application do what the hands have asked for. Time moves only here, so the same hands meet the
// same application, however busy the machine is.
void goOn(FrameClock::Milliseconds time)
{
    // The clock moves twice, by one frame and then by the whole time, so goOn(500ms) takes 500 ms
    // and a frame. Before each move the queued events are handled, the workers get up to 5 seconds
    // to finish, and what they have posted meanwhile is handled too. Without that order a result
    // could fall before or after the step, depending on the machine.
    for (const auto part : { FrameClock::Frame, time }) {
        QCoreApplication::processEvents();
        workers().waitForDone(5000);
        QCoreApplication::processEvents();
        FrameClock::instance().step(part);
    }
    for (auto* widget : QApplication::topLevelWidgets()) {
        if (auto* dialog = qobject_cast<QDialog*>(widget))
            dialog->reject(); // the printer's
    }
}

// The sample book, read again and again: by turns as a teacher and as a pupil.
class Reading : public Owner {
public:
    explicit Reading(unsigned seed)
        : _hands(seed)
    {
        tests::useFolders(_folder.path());
        QFile::copy(TESSARO_BUILD "/samples/terre.zarn", path("book.zarn"));
        QImage photo(640, 480, QImage::Format_RGB32);
        photo.fill(Qt::darkCyan);
        photo.save(path("photo.png"));
        tests::useStandIns(path("photo.png"), _folder.path());
        uncaughtErrors().listen(
            "uncaughtError", this, [this](Event& event) { blame(event.info()["text"].toText()); });
    }

    void run(int steps)
    {
        // _step counts through all sittings, so steps is the total. A sitting has 50 to 649 acts,
        // unless the total is reached or the hands leave the book earlier. Sittings 0, 4, 8 and so
        // on are followed by a look at everything.
        for (int sitting = 0; _step < steps; ++sitting) {
            open(sitting % 2 == 0);
            read(std::min(steps, _step + 50 + _hands.below(600)));
            leave();
            if (sitting % 4 == 0)
                lookAtEverything();
        }
    }
    // What was wrong.
    const QStringList& faults() const { return _faults; }
    const tests::Hands& hands() const { return _hands; }

private:
    QString path(const QString& name) const { return _folder.filePath(name); }
    void blame(const QString& fault)
    {
        std::fprintf(stderr, "%s\n", qUtf8Printable(fault));
        _faults << fault;
    }

    void open(bool isTeacher)
    {
        // The waiting below goes by real time and doesn't step the clock, so the clock is let go
        // until the book is open. From hold on, only goOn moves it.
        FrameClock::instance().release();
        _stage = Stage::create();
        _stage->openWindow("Hands");
        _host = tests::startReader(*_stage, _folder.path(), "book.zarn", isTeacher);
        if (!QTest::qWaitFor([this] { return !_host->screen().isLoading(); }, 60'000))
            throw std::runtime_error("the loading never ends");
        tests::openFromShelf(*_host);
        FrameClock::instance().hold();
    }

    void read(int last)
    {
        static constexpr FrameClock::Milliseconds Pauses[]{ 16ms, 50ms, 100ms, 300ms, 1s };
        // The hands may leave the book by themselves. Then bookManager() is null, the sitting ends
        // early, and run opens the next one with the steps that are left.
        for (; _step < last && _host->bookManager(); ++_step) {
            _hands.act(*_stage);
            std::printf("%d %s\n", _step, qUtf8Printable(_hands.lastAct()));
            std::fflush(stdout); // what comes last may have ended the program
            if (_hands.isStuck())
                throw std::runtime_error("nothing can be pressed any more");
            // One act in fifty, when the draw is 0, is followed by 4 seconds; the others get one
            // of the five pauses. These draws come from the generator that also chooses the acts,
            // so one draw more or less changes all that follows for a seed.
            goOn(_hands.below(50) ? Pauses[_hands.below(int(std::size(Pauses)))] : 4s);
            checkTexts(*_stage);
        }
    }

    // What holds no value isn't shown by that name.
    void checkTexts(const View& view)
    {
        // Only whole words in this spelling count: "nan" is found, but neither "banana" nor the
        // "NaN" that the calculator may show.
        static const QRegularExpression noValue("\\b(null|undefined|nan)\\b");
        if (const auto* label = dynamic_cast<const Label*>(&view); label && label->text().contains(noValue))
            blame("shown: " + label->text());
        for (const auto& child : view.children()) {
            if (child->isVisible())
                checkTexts(*child);
        }
    }

    // Whatever is open, the back key and a yes lead out.
    void leave()
    {
        // Nothing is done here if the hands have already left. Otherwise there are twenty tries,
        // each with the back key, a yes if one is asked for, and time to close.
        for (int tries = 0; _host->bookManager(); ++tries) {
            if (tries == 20)
                throw std::runtime_error("the book can't be left");
            _stage->back();
            goOn(500ms);
            if (const auto* yes = _stage->find("confirmButton"))
                _stage->click(*yes);
            goOn(4s);
        }
        // The reader was started on the stage, so it is stopped and released while the stage still
        // exists.
        _host->stopReader();
        _stage->content().removeChildren();
        _host.reset();
        _stage.reset();
        for (const auto& file : QDir(_folder.path()).entryList({ "*.damaged*" }))
            blame(file);
    }

    // Whoever only looks at what was made changes nothing.
    void lookAtEverything()
    {
        // Both lists are read while no book is open, here and again after leave(), so they compare
        // what is in the files and not what a running reader still holds.
        const auto before = work();
        open(true);
        goOn(4s);
        auto& page = *_stage->find("pageViewer");
        Value made;
        engine::ask(page, BookApplicationEvent::GET_RESOURCES, Value::object({ { "user_id", "current" } }),
            [&made](const Value& rows) { made = rows; });
        for (const auto& row : made.items()) {
            page.dispatch(
                BookNavigationEvent(BookNavigationEvent::PLAY_RESOURCE_REQUEST, engine::playOf(row), true));
            goOn(1s);
            // The search starts anew after each closing, until no player is left, so the next
            // resource begins without windows of the last.
            while (auto* window = tests::OpenBook::search<engine::PlayerView>(*_stage)) {
                window->dispatch(engine::notice::OnClickCloseButton);
                goOn(100ms);
            }
        }
        leave();

        const auto after = work();
        // Walking through both lists finds pieces that were lost as well as new ones, and counting
        // finds lost copies. A piece that was there twice and is there once gives 2 against 1, and
        // is blamed three times, once for each copy in the joined list.
        for (const auto& piece : before + after) {
            if (before.count(piece) != after.count(piece))
                blame("changed by being looked at: " + piece);
        }
    }

    // What the user has made, as it is kept, without what each opening of a book counts anew.
    QStringList work() const
    {
        QStringList pieces;
        for (const auto& [name, keys] :
            { std::pair{ "res.json", QStringList{ "resource_code", "title", "content" } },
                { "links.json", { "resource_id", "target_id", "details" } } }) {
            QFile file(path(name));
            if (!file.open(QIODevice::ReadOnly))
                continue;
            for (const auto& row : json::parse(QString::fromUtf8(file.readAll())).value_or(nullptr).items()) {
                QStringList fields;
                // A field without a value becomes an empty string, so a missing key and a null
                // make the same piece.
                for (const auto& key : keys)
                    fields << (row[key].isNothing() ? QString() : row[key].toText());
                pieces << fields.join(' ');
            }
        }
        return pieces;
    }

    // Members are destroyed from the last to the first. The folder stands before the stage and the
    // host, so it is still there when they go, also after an exception.
    QTemporaryDir _folder;
    std::shared_ptr<Stage> _stage;
    std::shared_ptr<reader::BookApp> _host;
    tests::Hands _hands;
    int _step = 0;
    QStringList _faults;
};

void addTouchScreen()
{
    auto device = PlatformInfo::current();
    device.hasTouchScreen = true;
    PlatformInfo::replace(device);
}

} // namespace

// Uses the whole reader at random. Each act is told, and in the end how often each part was touched.
//
//     test_hands [STEPS [SEED]]
int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    addTouchScreen();
    const auto arguments = QApplication::arguments();
    // The seed is the second argument and is 1 if left out; the steps are the first, or 300. The
    // touch screen has to be announced before, so that the reader is opened with it.
    Reading reading(arguments.value(2, "1").toUInt());
    reading.run(arguments.value(1, "300").toInt());

    for (const auto& [part, count] : reading.hands().touched())
        std::printf("%6d %s\n", count, qUtf8Printable(part));
    return reading.faults().isEmpty() ? 0 : 1;
}
