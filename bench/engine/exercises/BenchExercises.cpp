/*
 * Measures a large exercise: opening it, checking its answers, typing into one of its gaps, and
 * the memory left after fifty openings. The exercise is made up as XML, and the first floor shows
 * the same texts and as many plain controls on a second stage. One Exercise view serves throughout
 * and is filled anew by open(), so the steps depend on their order.
 */
#include "Burden.h"
#include "Floor.h"

#include "engine/exercises/exercise/Exercise.h"
#include "engine/exercises/fill/FillDisplays.h"
#include "engine/exercises/format/ExeParser.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/Stage.h"

#include <QApplication>

using namespace engine;
using namespace runtime;

namespace {

constexpr int Lines = 20;
constexpr int GapsInALine = 5;
constexpr int Rows = 25; // of two options to tick

const QString Words = "Il s’accumule dans la chambre";

// 100 gaps, 20 lists and 50 options.
QString bigExercise()
{
    QString layout = "<table gap='40'>", gaps, lists, options;
    for (int row = 0; row < Rows; ++row) {
        // The layout refers by id to what the other sections define, so both are written in the
        // same pass: row 3 places v3 and f3, and its group names v3 as the solution.
        const auto name = QString::number(row);
        layout += "<item><head>" + Words + "</head><option ref='v" + name + "'/><option ref='f" + name
            + "'/></item>";
        options += "<group><item id='v" + name + "'/><item id='f" + name + "'/><solution>v" + name
            + "</solution></group>";
    }
    layout += "</table><textlist>";
    for (int line = 0; line < Lines; ++line) {
        // Inside CDATA the tags are plain text to the XML parser, so the words and the items among
        // them arrive as one string.
        layout += "<item><![CDATA[";
        for (int gap = 0; gap < GapsInALine; ++gap) {
            const auto id = QString("fill_%1_%2").arg(line).arg(gap);
            layout += Words + " <tov_item ref=\"" + id + "\"/> ";
            gaps += "<item id='" + id + "'><solution>magma|lave</solution></item>";
        }
        const auto list = QString("tend_%1").arg(line);
        layout += "<tov_item ref=\"" + list + "\"/>]]></item>";
        lists += "<item id='" + list + "'><option id='a'/><option id='b'/><solution>a</solution></item>";
    }
    return "<e><layout>" + layout + "</textlist></layout><fill>" + gaps + "</fill><qcm>" + options
        + "</qcm><dropdown>" + lists + "</dropdown><attempts>0</attempts></e>";
}

// The same texts and as many controls, without anything that makes them an exercise.
void showPlain(View& page, const QString& file)
{
    page.removeChildren();
    // open() parses the same text, so this cost lies on both sides.
    const auto document = XmlNode::parse(file);
    const auto lines = page.make<View>();
    lines->setLayout(column());
    for (int row = 0; row < Rows; ++row)
        lines->make<Label>(Words);
    for (int line = 0; line < Lines; ++line) {
        auto label = lines->make<Label>(QStringList(GapsInALine, Words).join(' '));
        label->setMaxLines(0);
    }
    const auto controls = page.make<View>();
    // Ten to a row, so input 13 lies at 270, 50. Each kind starts again at the top left and they
    // overlap, but their number is what counts.
    for (int count = 0; count < Lines * GapsInALine; ++count)
        controls->make<TextInput>()->moveTo(count % 10 * 90, count / 10 * 50);
    for (int count = 0; count < 2 * Rows; ++count)
        controls->make<CheckBox>()->moveTo(count % 10 * 90, count / 10 * 50);
    for (int count = 0; count < Lines; ++count)
        controls->make<Button>("lave")->moveTo(count % 10 * 90, count / 10 * 50);
    page.stage()->update();
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    const auto file = bigExercise();
    const auto stage = Stage::create({ 1024, 3000 }); // all of it is in sight
    const auto exercise = stage->make<Exercise>();
    exercise->fillParent();
    stage->update();
    const auto open = [&] {
        exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///").parse(XmlNode::parse(file)));
        stage->update();
    };
    const auto other = Stage::create();
    const auto page = other->make<View>();

    floors.compare("an exercise of 170 items opens, to its texts and controls", 3, open,
        [&] { showPlain(*page, file); });

    open();
    floors.compare(
        "all answers are checked and painted, to painting them", 3,
        [&] {
            // Painting is on both sides, so a bar of 3 lets the check cost as much as two
            // paintings.
            stage->click(*exercise->checkButton);
            stage->update();
            exercise->snapshot();
        },
        [&] { exercise->snapshot(); });

    page->removeChildren();
    const auto field = page->make<TextInput>();
    other->update();
    other->click(*field);
    // Belongs to the content that the last open() made, so the reference must not be used after
    // the next one. The cast throws if the display is of another kind.
    auto& gap = dynamic_cast<IFillDisplay&>(*exercise->activities().display("fill_0_0"));
    stage->click(gap);
    floors.compare(
        "a letter is typed in a gap, to one in a field alone", 3,
        [&] {
            // Emptied first, so that the text doesn't grow from round to round.
            gap.setText({});
            stage->type("a");
            stage->update();
        },
        [&] {
            field->setText({});
            other->type("a");
            other->update();
        });

    open();
    // One exercise is open already, so what is added from here on is what the 50 replaced ones
    // leave: 10 MB allow 0.2 for each.
    const auto before = bench::megabytesInUse();
    for (int count = 0; count < 50; ++count)
        open();
    bench::report("memory that 50 exercises leave, MB", bench::megabytesInUse() - before, 10);
}
