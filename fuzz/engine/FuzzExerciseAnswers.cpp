/*
 * Restores arbitrary bytes as saved answers into an open exercise and checks that what it saves
 * comes back unchanged. The exercise has fill, qcm and dropdown parts, whose ids the seeds use to
 * reach them.
 */
#include "Target.h"

#include "engine/exercises/exercise/Exercise.h"
#include "engine/exercises/format/ExeParser.h"
#include "runtime/views/Stage.h"

using namespace engine;

namespace {

// An exercise of every kind, which takes one after another.
class OpenExercise {
public:
    OpenExercise()
    {
        _exercise->fillParent();
        _stage->update();
        const auto document = runtime::XmlNode::parse(QStringView(uR"(<e>
<fill><item id="f"><solution>a</solution></item><item id="g"><solution>b</solution></item><links><link>f|g</link></links></fill>
<qcm><group id="q"><item id="1"/><item id="2"/><solution>1</solution></group></qcm>
<dropdown><item id="t"><option id="o"/><solution>o</solution></item></dropdown></e>)"));
        // The parser's result is dereferenced at once, so the fixed text above must stay one that
        // it accepts.
        _exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///").parse(document));
    }
    void restore(const QByteArray& answers)
    {
        _exercise->setData(QString::fromUtf8(answers));
        _stage->update();
        // The input isn't the measure, as it may hold unknown ids or a text where a number is
        // usual, such as attempts of "3". Only what the exercise wrote itself must survive another
        // round.
        const auto saved = _exercise->data();
        _exercise->setData(saved);
        if (saved.isText() && _exercise->data() != saved)
            qFatal("What was saved is restored differently.");
    }

private:
    // Declared before the exercise, which is made on it: members are initialised in this order.
    std::shared_ptr<runtime::Stage> _stage = runtime::Stage::create();
    std::shared_ptr<Exercise> _exercise = _stage->make<Exercise>();
};

} // namespace

std::vector<QByteArray> fuzz::seeds()
{
    return {
        R"({"activitesData":[{"activity":"fillActivity","data":[{"id":"f","correct":true,"wrong":false,"userText":"b"},
{"id":"g","userText":"\u00e9"}]},{"activity":"qcmActivity","data":[{"id":"2","selected":true}]}],"attempts":2})",
        R"([{"activity":"dropdownActivity","showingReport":true,"data":[{"id":"t","userSelection":{"id":"o","text":"x"}}]}])",
        R"({"activitesData":[{"activity":"dropdownActivity","data":[{"id":"t","userSelection":{"id":"z","fontSize":"9"}}]}],
"attempts":"3"})",
    };
}

void fuzz::read(const QByteArray& bytes)
{
    // Built at the first input and kept for later ones, so a failure may depend on the inputs that
    // came before.
    static OpenExercise exercise;
    exercise.restore(bytes);
}
