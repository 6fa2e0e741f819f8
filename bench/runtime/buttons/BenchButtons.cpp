/*
 * Compares 2,000 buttons of the runtime with plain graphics items that paint the same look. Both
 * sides build everything anew in each run, put it in the same places and draw it into one shared
 * image, so the difference lies in what the buttons cost beyond their painting. Taking the scene
 * down again counts on both sides.
 */
#include "Floor.h"

#include "runtime/components/Button.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QApplication>
#include <QGraphicsItem>
#include <QGraphicsScene>
#include <QPainter>

using namespace runtime;

namespace {

constexpr int Buttons = 2000;
constexpr int Columns = 40;
constexpr QSizeF Size(48, 28);
constexpr QSizeF Screen(2048, 1536);

QPointF place(int index)
{
    // The whole-number division has to come before the multiplication. Button 41 is in column 1
    // and row 1, at (50, 30). The 40 columns and 50 rows take 2000 x 1500, so every button is on
    // the screen.
    return { index % Columns * (Size.width() + 2), index / Columns * (Size.height() + 2) };
}

QImage& screen()
{
    static QImage image(Screen.toSize(), QImage::Format_ARGB32_Premultiplied);
    return image;
}

void draw(QGraphicsScene& scene)
{
    QPainter painter(&screen());
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    // Without rectangles, render maps the whole scene rect onto the whole image.
    scene.render(&painter);
}

// What a "PlainButton" shows.
class BareButton : public QGraphicsItem {
public:
    QRectF boundingRect() const override { return { {}, Size }; }
    void paint(QPainter* painter, const QStyleOptionGraphicsItem*, QWidget*) override
    {
        painter->setPen(QPen(theme::Hairline, 1));
        painter->setBrush(theme::Paper);
        // A pen of width 1 is centred on its path. Half a pixel inwards, the outline stays within
        // the bounding rect.
        painter->drawRoundedRect(
            boundingRect().adjusted(0.5, 0.5, -0.5, -0.5), theme::Corner - 0.5, theme::Corner - 0.5);
        painter->setFont(_font);
        painter->setPen(theme::Text);
        painter->drawText(boundingRect(), Qt::AlignCenter, "Lire");
    }

private:
    QFont _font = theme::font();
};

void showButtons()
{
    const auto stage = Stage::create(Screen);
    for (int index = 0; index < Buttons; ++index) {
        auto button = stage->content().make<Button>("Lire");
        button->resizeTo(Size);
        button->moveTo(place(index));
    }
    stage->update();
    draw(stage->scene());
}

void showBareItems()
{
    QGraphicsScene scene(QRectF({}, Screen));
    // Everything is drawn once, so an index for finding items would be built for nothing.
    scene.setItemIndexMethod(QGraphicsScene::NoIndex);
    for (int index = 0; index < Buttons; ++index) {
        auto* item = new BareButton;
        item->setPos(place(index));
        scene.addItem(item);
    }
    draw(scene);
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    floors.compare("2,000 buttons built, laid out and drawn", 3, showButtons, showBareItems);
}
