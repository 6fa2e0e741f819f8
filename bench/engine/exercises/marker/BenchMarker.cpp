/*
 * Times a marking exercise of a thousand words against plain counterparts: opening it against
 * laying out the same text as one Label, and moving the finger against merely painting the area
 * that such a move changes. Both sides of a comparison go through the same paint(), so the ratio
 * shows what the exercise adds to it. The moves need an exercise that is open and a finger that is
 * down, hence the extra open() and press() before the second comparison.
 */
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
    // Kept between calls, so that only the first one pays for allocating it. It is not cleared,
    // and each picture goes over the last.
    static QImage screen(Screen.toSize(), QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&screen);
    stage.scene().render(&painter, area, area);
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    const auto text = words(1000);
    const auto file = "<e><layout/><marker><types><type id='a'>noms</type><type id='b'>verbes</type></types>"
                      "<item id='p' w='900' stepY='4'><text>"
        + text + "</text></item></marker></e>";
    const auto stage = Stage::create(Screen);
    const auto exercise = stage->make<Exercise>();
    exercise->fillParent();
    stage->update();
    const auto open = [&] {
        exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///").parse(XmlNode::parse(file)));
        stage->update();
        paint(*stage, { {}, Screen });
    };
    const auto other = Stage::create(Screen);
    const auto page = other->make<View>();
    page->fillParent();
    const auto showParagraph = [&] {
        // Without this the paragraphs would pile up and each round would lay out more than the one
        // before.
        page->removeChildren();
        auto paragraph = page->make<Label>(text, 18);
        paragraph->setMaxLines(0);
        paragraph->wish({ .width = 900 });
        other->update();
        paint(*other, { {}, Screen });
    };
    floors.compare("1,000 words to be marked open, to one paragraph", 4, open, showParagraph);

    open();
    const auto& activities = exercise->activities();
    const auto boxOf = [&](const char* word) {
        return activities.display(word)->stageBox();
    };
    // Words have every second number, since blanks count: a stroke grows and shrinks by a line.
    const auto first = boxOf("marker_001"), near = boxOf("marker_003"), far = boxOf("marker_015");
    const auto area = near | far;
    stage->press(first.center());
    bool isFar = false;
    floors.compare(
        "a move of the marker, to painting what it changes", 1.5,
        [&] {
            // std::exchange() returns the old value, so the first call goes to far, the second to
            // near and so on. Going to the same point twice would leave the stroke as it was.
            stage->move((std::exchange(isFar, !isFar) ? near : far).center());
            stage->update();
            paint(*stage, area);
        },
        [&] { paint(*stage, area); });
    stage->release(first.center());
}
