/*
 * Measures the drawing board on a dense page: a move of the pen, a frame with an empty board, and
 * the loading of a thousand strokes. Scene builds a stage with the page and, if asked, a board
 * above it. The floor of a move is a second scene, where everything drawn so far is ready as
 * pixels and a move adds one line, under a board with the same notes. Drawing ends in an event, so
 * a scene runs the event loop until that has come.
 */
#include "Floor.h"
#include "runtime/pictures/DensePage.h"

#include "engine/board/AnnotationsBoard.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/views/Stage.h"

#include <QApplication>

#include <cmath>

using namespace runtime;
using engine::AnnotationsBoard;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr int Strokes = 200, Notes = 20;

// Waves of ten points, every other one by a marker.
QString strokes(int count)
{
    QString elements;
    for (int stroke = 0; stroke < count; ++stroke) {
        QStringList points;
        // Ten strokes make a row, 200 pixels apart. The rows share 1500 pixels in whole numbers:
        // 200 strokes give 20 rows of 1500 / 20 = 75. So count has to be 10 or more, or this
        // divides by zero.
        for (int point = 0; point < 10; ++point)
            points << QString("%1 %2")
                          .arg(stroke % 10 * 200 + 20 + point * 18.125)
                          .arg(stroke / 10 * (1500 / (count / 10)) + 20 + 15 * std::sin(point * 0.7));
        const bool isMarker = stroke % 2 == 0;
        // The colours are written as decimal numbers, so 0x0055AA becomes 21930.
        elements += QString("<draw_data><type>%1</type><data>%2</data><pos_x>0</pos_x><pos_y>0</pos_y>"
                            "<color_type>%3</color_type><line_size>%4</line_size><alpha_type>%5</alpha_type>"
                            "</draw_data>")
                        .arg(isMarker ? "marker" : "pencil", points.join('|'))
                        .arg(isMarker ? 0xFFE600 : 0x0055AA)
                        .arg(isMarker ? 24 : 3)
                        .arg(isMarker ? 0.5 : 1);
    }
    return elements;
}

QString notes()
{
    QString elements;
    // Five to a row and four rows: the last note starts at 1630, 1190 and still ends on the
    // screen.
    for (int note = 0; note < Notes; ++note)
        elements += QString("<post_it_data><x>%1</x><y>%2</y><width>250</width><height>200</height>"
                            "<text>À revoir avant le contrôle</text><closed>false</closed></post_it_data>")
                        .arg(note % 5 * 400 + 30)
                        .arg(note / 5 * 380 + 50);
    return elements;
}

QString document(const QString& elements)
{
    return "<root><annotations>" + elements + "</annotations></root>";
}

// A page with whatever lies on it.
class Scene {
public:
    Scene()
    {
        _stage->openWindow("Board");
        auto page = _stage->content().make<PictureView>(bench::densePage(1));
        page->fillParent();
        // Waits for the page's own picture, so that its drawing doesn't fall into a measurement.
        waitForDrawing([] {});
    }
    Stage& stage() { return *_stage; }
    AnnotationsBoard& addBoard(const QString& elements)
    {
        auto board = std::make_shared<AnnotationsBoard>();
        const auto add = [&] {
            _stage->content().add(board);
            board->fillParent();
            _stage->update();
            board->setAnnotationsData(XmlNode::parse(document(elements)));
        };
        // Without strokes the board is not waited for, since with no Drawn event the wait would
        // not end.
        elements.contains("draw_data") ? waitForDrawing(add) : add();
        _stage->showNow();
        return *board;
    }
    void waitForDrawing(const std::function<void()>& cause)
    {
        bool isDrawn = false;
        const Owner owner;
        // Listens before the cause and keeps a flag, so an event sent during cause() counts too.
        // With capture the stage hears of events meant for views inside it.
        _stage->listen(picture::Drawn, &owner, [&] { isDrawn = true; }, { .capture = true });
        cause();
        while (!isDrawn)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    void showFrame()
    {
        _stage->redraw();
        _stage->showNow();
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
};

// A finger that draws on and on.
class Finger {
public:
    QPointF next()
    {
        // Steps along a curve between 300 and 1700 across and 150 and 1350 down, by less than 20
        // pixels at a time. The factor 1.1 keeps it from closing after one turn.
        _angle += 0.02;
        return { 1000 + 700 * std::cos(_angle), 750 + 600 * std::sin(_angle * 1.1) };
    }

private:
    double _angle = 0;
};

// The page and all that is drawn, ready in the pixels of the screen.
class ReadyPage : public View {
public:
    explicit ReadyPage(const QImage& picture)
        : _picture(picture)
    {
        resizeTo(picture.size());
    }
    void drawLine(QPointF from, QPointF to, const QPen& pen)
    {
        QPainter painter(&_picture);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(pen);
        painter.drawLine(from, to);
        // Half the pen and 2 pixels for the soft edge: 14 around a marker of 24. The rectangle is
        // normalized first, since a line to the left or upwards gives it a negative size.
        const auto reach = pen.widthF() / 2 + 2;
        redraw(QRectF(from, to).normalized().adjusted(-reach, -reach, reach, reach));
    }

private:
    void draw(QPainter& painter) override { painter.drawImage(0, 0, _picture); }

    QImage _picture;
};

void compareMoves(bench::Floors& floors, const std::string& name, const engine::ToolProperties& tool)
{
    Scene scene, ready;
    auto& board = scene.addBoard(strokes(Strokes) + notes());
    board.toolDraw(tool);
    // No release follows, so all measured moves lengthen one stroke.
    scene.stage().press({ 10, 10 });
    Finger finger;

    auto& plain = ready.addBoard(notes()); // with the same notes above
    auto page = std::make_shared<ReadyPage>(scene.stage().snapshot().convertToFormat(QImage::Format_RGB32));
    // Index 1 is between the page and the board, so the notes stay above the ready pixels.
    ready.stage().content().insert(1, page);
    plain.toolsDisable();
    ready.showFrame();
    Finger other;
    QPointF last = other.next();
    const QPen pen(QColor(tool.colorType), tool.lineSize, Qt::SolidLine, Qt::RoundCap);

    floors.compare(
        name, 1.5,
        [&] {
            scene.stage().move(finger.next());
            scene.stage().showNow();
        },
        [&] {
            const auto point = other.next();
            page->drawLine(std::exchange(last, point), point, pen);
            ready.stage().showNow();
        });
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    compareMoves(floors, "a move of the pencil above 200 strokes and 20 notes",
        { .type = "pencil", .colorType = 0xE5005B, .lineSize = 3 });
    compareMoves(floors, "a move of the marker above 200 strokes and 20 notes",
        { .type = "marker", .colorType = 0xFFE600, .alphaType = 0.5, .lineSize = 24 });

    {
        Scene with, without;
        with.addBoard({});
        floors.compare(
            "a frame of a page with an empty board", 1.1, [&] { with.showFrame(); },
            [&] { without.showFrame(); });
    }
    {
        Scene scene;
        auto& board = scene.addBoard(strokes(10));
        const auto text = document(strokes(1000));
        floors.compare(
            "a thousand strokes, read and shown", 2.5,
            [&] { scene.waitForDrawing([&] { board.setAnnotationsData(XmlNode::parse(text)); }); },
            [&] {
                // Reading the text counts on both sides. The strokes go into one plain image in
                // their order, with the mode set for each, since a marker and a pencil may differ
                // in it.
                const auto all = engine::AnnotationsVO::fromXML(*XmlNode::parse(text));
                QImage image(Screen, QImage::Format_RGB32);
                image.fill(Qt::white);
                QPainter painter(&image);
                painter.setRenderHint(QPainter::Antialiasing);
                for (const auto& record : all.drawDataArray) {
                    const auto ink = engine::Ink::of(record, {});
                    painter.setCompositionMode(ink->mode());
                    ink->paint(painter);
                }
            });
    }
}
