#include "Floor.h"

#include "engine/exercises/exercise/Exercise.h"
#include "engine/exercises/format/ExeParser.h"
#include "runtime/components/Label.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QApplication>
#include <QPainter>

using namespace engine;
using namespace runtime;

namespace {

constexpr QSizeF Screen(1024, 768);

QString words(int count)
{
    const QStringList some{ "Chaque", "vague", "suit", "la", "précédente", "un", "courant", "tiède",
        "remonte", "vers", "le", "nord" };
    QStringList text;
    for (int word = 0; word < count; ++word)
        text << some[word % some.size()];
    return text.join(' ');
}

// What the window does for a part of it that has changed.
void paint(Stage& stage, const QRectF& area)
{
    static QImage screen(Screen.toSize(), QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&screen);
    stage.scene().render(&painter, area, area);
}

// An exercise that is answered with the finger.
class Answered {
public:
    void open(const QString& activity)
    {
        const auto file = XmlNode::parse("<e><layout/>" + activity + "</e>");
        _exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///").parse(file));
        _stage->update();
        paint(*_stage, { {}, Screen });
    }
    QRectF boxOf(const char* item) const { return _exercise->activities().display(item)->stageBox(); }

    // A finger that has pressed at one point goes to and fro between two others. What changes then is a part
    // of the screen, which is painted.
    void compareMoves(
        bench::Floors& floors, const char* name, QPointF from, QPointF near, QPointF far, const QRectF& part)
    {
        _stage->press(from);
        _stage->move(near);
        bool isFar = false;
        floors.compare(
            std::string("a move of ") + name + ", to painting what it changes", 1.5,
            [&] {
                _stage->move(std::exchange(isFar, !isFar) ? near : far);
                _stage->update();
                paint(*_stage, part);
            },
            [&] { paint(*_stage, part); });
        _stage->release(from);
        _stage->update();
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<Exercise> _exercise = [this] {
        auto exercise = _stage->make<Exercise>();
        exercise->fillParent();
        _stage->update();
        return exercise;
    }();
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    Answered exercise;

    const auto text = words(1000);
    const auto marker = "<marker><types><type id='a'>noms</type><type id='b'>verbes</type></types>"
                        "<item id='p' w='900' stepY='4'><text>"
        + text + "</text></item></marker>";
    const auto other = Stage::create(Screen);
    const auto page = other->make<View>();
    page->fillParent();
    floors.compare(
        "1,000 words to be marked open, to one paragraph", 4, [&] { exercise.open(marker); },
        [&] {
            page->removeChildren();
            auto paragraph = page->make<Label>(text, 18);
            paragraph->setMaxLines(0);
            paragraph->wish({ .width = 900 });
            other->update();
            paint(*other, { {}, Screen });
        });

    // Words have every second number, since blanks count: a stroke grows and shrinks by a line.
    exercise.open(marker);
    const auto near = exercise.boxOf("marker_003"), far = exercise.boxOf("marker_015");
    exercise.compareMoves(
        floors, "the marker", exercise.boxOf("marker_001").center(), near.center(), far.center(), near | far);

    // Twenty sentences, of which one goes a line down and up again.
    QString tiles;
    for (int tile = 1; tile <= 20; ++tile)
        tiles += QString("<item id='tile_%1' width='640'><text>%2</text></item>").arg(tile).arg(words(8));
    exercise.open("<order><group id='g' layout='vertical' stepY='10'>" + tiles + "</group></order>");
    const auto tile = exercise.boxOf("tile_2");
    const QPointF down(0, tile.height());
    exercise.compareMoves(floors, "a tile to be put in order", tile.center(), tile.center(),
        tile.center() + down, tile | tile.translated(down));

    // Tiles below as many targets, of which one is dragged up and down again.
    QString drags;
    for (int tile = 0; tile < 20; ++tile) {
        const auto item = QString("<%3 id='%3_%4' x='%1' y='%2' width='140' height='50'><text>%5</text></%3>")
                              .arg(20 + tile % 5 * 160);
        drags += item.arg(20 + tile / 5 * 60).arg("target").arg(tile).arg("");
        drags += item.arg(400 + tile / 5 * 60).arg("draggable").arg(tile).arg(words(1));
    }
    exercise.open("<drag>" + drags + "</drag>");
    const auto dragged = exercise.boxOf("draggable_1");
    const QPointF up(60, -120);
    exercise.compareMoves(floors, "a dragged tile", dragged.center(), dragged.center(), dragged.center() + up,
        dragged | dragged.translated(up));

    // Two columns of tiles, of which the first is being linked.
    QString pairs;
    for (int pair = 1; pair <= 10; ++pair) {
        const auto item = QString("<item id='%2_%1' group='%2'><text>%3</text></item>").arg(pair);
        pairs += item.arg("gr01", words(1)) + item.arg("gr02", words(2));
    }
    exercise.open("<match>" + pairs + "</match>");
    const auto from = exercise.boxOf("gr01_1").center(), to = exercise.boxOf("gr02_6").center();
    const QPointF next(0, 54);
    exercise.compareMoves(floors, "a link being drawn", from, to, to + next, QRectF(from, to + next));
}
