/*
 * Times a frame of dragging a crop of two dense pages against painting a ready picture of them at
 * a shifted place. Both pages are loaded and drawn first, then the snapshot for the floor is
 * taken, and only then does the finger press, so that neither loading nor the first drawing is
 * measured.
 */
#include "Floor.h"
#include "PlainWindow.h"
#include "runtime/pictures/DensePage.h"

#include "engine/media/crop/ResizableDisplayArea.h"
#include "runtime/views/Stage.h"

#include <QApplication>

using namespace runtime;
using engine::ResizableDisplayArea;

// A double page in its window, dragged by a finger.
int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    constexpr QSize Screen(2048, 1536);

    auto stage = Stage::create(Screen);
    stage->openWindow("Crop");
    auto area = stage->content().make<ResizableDisplayArea>();
    area->fillParent();
    area->activateMouseInteraction();
    area->setData(Value::object({ { "displayAreaSource", bench::densePage(1) },
        { "displayAreaSource2", bench::densePage(3) }, { "displayAreaPercentWidth", 2 },
        { "displayAreaScaling", 1.6 }, { "containerPosX", 20 }, { "containerPosY", 20 } }));
    stage->update();
    while (!area->swfLoader->isDrawn() || !area->swfLoader2->isDrawn())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);

    // Needs both pages drawn, or the floor would paint a picture without them. RGB32 has no
    // transparency, so painting it needs no blending.
    const auto ready = area->mainContainer->snapshot().convertToFormat(QImage::Format_RGB32);
    int step = 0;
    bench::PlainWindow copy(Screen, [&](QPainter& painter) {
        painter.fillRect(QRect({}, Screen), Qt::white);
        // An odd step paints at 28, 25 and an even one at 20, 20, the same 8 by 5 that the finger
        // moves.
        painter.drawImage(20 + step % 2 * 8, 20 + step % 2 * 5, ready);
    });
    const auto grip = area->dragArea->toStage(area->dragArea->box().center());
    stage->press(grip);
    floors.compare(
        "a frame while a finger drags a crop of a dense double page", 2,
        [&] {
            stage->move(grip + QPointF(8, 5) * (++step % 2));
            stage->showNow();
        },
        [&] {
            ++step;
            copy.repaint();
        });
    stage->release(grip);
}
