/*
 * Drives a rich text field on a real stage, through typed keys and input method events, and
 * compares the outcome mostly as markup. Content goes in through set(), which parses markup, and
 * comes back through markup(), which writes it, so both conversions take part in these
 * comparisons. The fixture gives the field the focus at once, because typing goes to the stage and
 * reaches the field only by way of the focus. Positions count characters, plus one for the break
 * between two paragraphs.
 */
#include "runtime/text/RichTextField.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QCoreApplication>
#include <QInputMethodEvent>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class RichTextFieldTest : public testing::Test {
protected:
    RichTextFieldTest()
    {
        field->resizeTo(300, 200);
        stage->update();
        field->takeFocus();
    }
    void set(const QString& markup) { field->setRichText(RichText::fromMarkup(markup)); }
    QString markup() const { return field->richText().toMarkup(); }
    void caretAt(int position) { field->select({ position, position }); }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<RichTextField> field = stage->content().make<RichTextField>();
};

} // namespace

TEST_F(RichTextFieldTest, theNextLetterTakesTheStyleThatWasSet)
{
    set("ab");
    caretAt(1);
    // An empty selection holds no text to restyle, so the style waits at the caret: the markup
    // stays as it was, while styleOf already reports bold. The second letter shows that the style
    // carries on after the first.
    field->setStyle(field->selection(), { .isBold = true });
    EXPECT_EQ(markup(), "<p>ab</p>");
    EXPECT_EQ(field->styleOf(field->selection()).isBold, true);
    stage->type("X");
    stage->type("Y");
    EXPECT_EQ(markup(), "<p>a<b>XY</b>b</p>");
}

TEST_F(RichTextFieldTest, aRangeSaysWhatAllOfItHasInCommon)
{
    set("a<b>b</b><b><font size=\"30\">c</font></b>");
    // In "abc" the letters b and c are bold, and c alone has size 30. Over 1 to 3 the boldness
    // agrees and has a value, while the sizes differ and leave size empty. Over 0 to 2 it is the
    // other way round.
    const auto mixed = field->styleOf({ 1, 3 });
    EXPECT_EQ(mixed.isBold, true);
    EXPECT_FALSE(mixed.size);
    EXPECT_EQ(field->styleOf({ 0, 2 }).size, int(theme::BodyText));
    EXPECT_FALSE(field->styleOf({ 0, 2 }).isBold);
}

TEST_F(RichTextFieldTest, onlyParagraphsThatHoldTheSelectionChange)
{
    set("<p>un</p><p>deux</p><p>trois</p>");
    // The paragraphs begin at 0, 3 and 8. This range touches 8 but holds no character of the third
    // paragraph, which therefore keeps its alignment.
    field->setParagraphStyle({ 3, 8 }, { .align = Qt::AlignRight }); // up to the start of the third
    EXPECT_EQ(markup(), "<p>un</p><p align=\"right\">deux</p><p>trois</p>");
    // An empty range still lies in one paragraph, so a caret is enough to give it a bullet.
    field->setParagraphStyle({ 8, 8 }, { .hasBullet = true });
    EXPECT_EQ(markup(), "<p>un</p><p align=\"right\">deux</p><li>trois</li>");
    EXPECT_FALSE(field->paragraphStyleOf({ 0, 9 }).align);
}

TEST_F(RichTextFieldTest, typingAfterALinkDoesntContinueIt)
{
    set("<a href=\"x\">lien</a>");
    EXPECT_EQ(field->linkAround(2), (RichTextField::Range{ 0, 4 }));
    // The letter lands behind the link, at 4, and stays outside it. The one typed at 2 lies
    // within, so the link grows from four characters to five.
    stage->type("s");
    EXPECT_TRUE(field->linkAround(4).isEmpty());
    caretAt(2);
    stage->type("-");
    EXPECT_EQ(field->linkAround(0), (RichTextField::Range{ 0, 5 }));
}

TEST_F(RichTextFieldTest, aListEndsWithADeletionOrAnEmptyPoint)
{
    set("<li>un</li>");
    stage->type("\n");
    EXPECT_EQ(markup(), "<li>un</li><li></li>");
    // A break in an empty point adds no paragraph but turns the point into a plain one. Backspace
    // at the start of a point likewise takes only the bullet and leaves the text.
    stage->type("\n");
    EXPECT_EQ(markup(), "<li>un</li><p></p>");
    caretAt(0);
    stage->keyDown(Qt::Key_Backspace);
    EXPECT_EQ(markup(), "<p>un</p><p></p>");
}

TEST_F(RichTextFieldTest, aPointWhoseWordIsStillComposedIsNotEmpty)
{
    set("<li></li>");
    // The word is preedit text here and not yet committed. The break has to take it in first:
    // judged by the committed text alone, the point would be empty and the list would end.
    QInputMethodEvent composed("été", {});
    QCoreApplication::sendEvent(&stage->scene(), &composed);
    stage->type("\n");
    EXPECT_EQ(markup(), "<li>été</li><li></li>");
}

TEST_F(RichTextFieldTest, aTextRunsThroughBoxesAndEndsWithItsLines)
{
    field->setLineHeight(20);
    // The first box is 100 wide and the second begins at y 30. An inline box at the end of the
    // sentence must have moved on into the second, hence the checks against 250 and 30.
    field->setBoxes({ { 150, 0, 100, 20 }, { 0, 30, 250, 40 } });
    set("Un début qui ne tient pas dans sa boîte");
    RichText text = field->richText();
    text.paragraphs[0].spans.push_back({ .box = InlineBox{ "b", { 10, 10 } } });
    field->setRichText(text);
    stage->update();
    const auto box = field->inlineBoxes().at(0).place;
    EXPECT_LT(box.x(), 250);
    EXPECT_GT(box.y(), 30);

    field->setMaxLines(3);
    set("a");
    // With three lines at most the third break is refused, but the letter after it is still taken,
    // so d joins c.
    stage->type("\nb\nc\nd");
    EXPECT_EQ(field->text(), "a\nb\ncd");

    const QString tooLong(60, 'e');
    QInputMethodEvent composed(tooLong, {}), confirmed;
    confirmed.setCommitString(tooLong);
    for (auto* event : { &composed, &confirmed })
        QCoreApplication::sendEvent(&stage->scene(), event);
    // Leaves open how many of the 60 letters fit; what stood there before must stay.
    EXPECT_TRUE(field->text().startsWith("a\nb\ncde")) << field->text().toStdString();
}

TEST_F(RichTextFieldTest, aNewStyleIsAChangeThatCommits)
{
    int commits = 0;
    field->listen(text::Commit, field.get(), [&] { ++commits; });
    set("ab");
    // Gives up the focus before anything was edited by hand. Of the two losses of the focus only
    // one may commit, and that is the one after the style was set.
    stage->setFocus(nullptr);
    field->takeFocus();
    field->setStyle({ 0, 1 }, { .isItalic = true });
    stage->setFocus(nullptr);
    EXPECT_EQ(commits, 1);
}
