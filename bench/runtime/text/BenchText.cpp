/*
 * Measures rich text in two ways: how the cost of a key press grows with the length of the text,
 * and what reading and laying out markup costs beside plain line breaking. Typing holds a field on
 * a stage for the first, with 20 paragraphs against one. The second sets a RichLabel against a
 * bare QTextLayout with the same words and width.
 */
#include "Floor.h"

#include "runtime/text/RichLabel.h"
#include "runtime/text/RichTextField.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QTextLayout>

using namespace runtime;

namespace {

constexpr int WordsInParagraph = 50;

QString paragraph()
{
    // Ten copies of a sentence of five words.
    return QStringList(WordsInParagraph / 5, "Une phrase de cinq mots.").join(' ');
}

RichText sample(int paragraphs)
{
    QString markup;
    // Each paragraph has 50 words and three styled ones, so 20 of them have 1,060.
    for (int i = 0; i < paragraphs; ++i)
        markup += "<p>" + paragraph() + " <b>Gras</b> et <font color=\"#ff0000\">rouge</font></p>";
    return RichText::fromMarkup(markup);
}

// A field in which somebody types in the first paragraph.
class Typing {
public:
    explicit Typing(int paragraphs)
    {
        _field->resizeTo(500, 400);
        _field->setRichText(sample(paragraphs));
        _stage->update();
        _field->takeFocus();
        _field->select({ 10, 10 });
    }
    void type()
    {
        // Backspace takes the letter away again, so the text is as long after a thousand runs as
        // before the first.
        _stage->type("e");
        _stage->keyDown(Qt::Key_Backspace);
        _stage->update();
    }

private:
    std::shared_ptr<Stage> _stage = Stage::create({ 600, 500 });
    std::shared_ptr<RichTextField> _field = _stage->content().make<RichTextField>();
};

void breakLines(const QString& text)
{
    QTextLayout layout(text, theme::font());
    layout.beginLayout();
    // A line takes up its text when it gets its width, so the width must be set before the next
    // line is created. An invalid line says that no text is left.
    for (auto line = layout.createLine(); line.isValid(); line = layout.createLine())
        line.setLineWidth(500);
    layout.endLayout();
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    // Against the same in a text of one paragraph.
    Typing longText(20), shortText(1);
    floors.compare(
        "a key typed in a text of 1,000 words", 1.5, [&] { longText.type(); }, [&] { shortText.type(); });

    // Against breaking the same words into lines, without any styles.
    const auto value = sample(20);
    // Made outside of the measured work, which reads markup but doesn't write it.
    const auto markup = value.toMarkup();
    const auto plain = paragraph() + " Gras et rouge";
    floors.compare(
        "a text of 1,000 words read and laid out", 4,
        [&] {
            RichLabel label(RichText::fromMarkup(markup));
            label.setWidth(500);
            label.validateNow();
        },
        [&] {
            for (int i = 0; i < 20; ++i)
                breakLines(plain);
        });
}
