/*
 * Checks text fields through the events that Qt would send them: keys, pastes, words being
 * composed by an input method, clicks and drags. The fixture's helpers send these to the stage's
 * scene, which passes them to whatever has the focus, so most tests give a field the focus first.
 * What counts is the field's text and the order of its change, commit and enter events. The last
 * tests look at the inner text items to see how far they have scrolled.
 */
#include "runtime/components/TextInput.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QKeyEvent>

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class TextInputTest : public testing::Test {
protected:
    TextInputTest()
    {
        FrameClock::instance().hold(); // or two clicks on a busy machine would be no double click
        input->resizeTo(200, 44);
        stage->update();
    }
    ~TextInputTest() override { FrameClock::instance().release(); }
    // Sends a press without a release. The text has to be given for keys that carry one, such as
    // "\r" for Return.
    void key(int key, Qt::KeyboardModifiers modifiers = {}, const QString& text = {})
    {
        QKeyEvent down(QEvent::KeyPress, key, modifiers, text);
        QCoreApplication::sendEvent(&stage->scene(), &down);
        stage->update();
    }
    void type(const QString& text)
    {
        stage->type(text);
        stage->update();
    }
    void paste(const QString& text)
    {
        QGuiApplication::clipboard()->setText(text);
        // "\x16" is the control character that goes with Ctrl+V. The clipboard is the
        // application's own, so what was in it is lost.
        key(Qt::Key_V, Qt::ControlModifier, "\x16");
    }
    void compose(const QString& preedit, const QString& commit = {})
    {
        // The preedit is the word still being composed, and the commit string is what the input
        // method has finished. Either may be empty. Unlike the other helpers this one doesn't
        // update the stage.
        QInputMethodEvent event(preedit, {});
        event.setCommitString(commit);
        QCoreApplication::sendEvent(&stage->scene(), &event);
    }

    std::shared_ptr<Stage> stage = Stage::create({ 400, 300 });
    std::shared_ptr<TextInput> input = stage->content().make<TextInput>();
};

} // namespace

TEST_F(TextInputTest, aPressStartsTheEditAndOneElsewhereCommitsIt)
{
    QStringList heard;
    for (const auto type : { text::Change, text::Commit, text::Enter })
        input->listen(type, input.get(), [&, type] { heard << type.text() + " " + input->text(); });
    // Text set by code is not reported; the first change heard is the one typed.
    input->setText("a");
    type("x"); // nobody has the focus
    stage->click(*input);
    type("b");
    key(Qt::Key_Return, {}, "\r");
    EXPECT_EQ(heard, QStringList({ "textChange ab", "enter ab" }));
    heard.clear();
    compose("c"); // still being composed
    // Outside the field, which ends at (200, 44). Losing the focus first takes the composed letter
    // into the text and then commits.
    stage->click({ 300, 200 });
    EXPECT_EQ(input->text(), "abc");
    // Looks at the last two alone, since composing may have been reported before.
    EXPECT_EQ(heard.last(2), QStringList({ "textChange abc", "textCommit abc" }));
}

TEST_F(TextInputTest, keepsACompositionWhenAnotherWindowComesToTheFront)
{
    input->takeFocus();
    compose("abc");
    // The focus leaves because of another window, not because the user went to another field.
    QFocusEvent event(QEvent::FocusOut, Qt::ActiveWindowFocusReason);
    QCoreApplication::sendEvent(&stage->scene(), &event);
    EXPECT_EQ(input->text(), "abc");
}

TEST_F(TextInputTest, enterTakesTheWordThatIsStillComposed)
{
    input->takeFocus();
    compose("été");
    QStringList heard;
    // Listens from here on, so that the change heard is the one made by Return. It has to come
    // before the enter event, whose listeners read the full text.
    for (const auto type : { text::Change, text::Enter })
        input->listen(type, input.get(), [&, type] { heard << type.text() + " " + input->text(); });
    key(Qt::Key_Return, {}, "\r");
    EXPECT_EQ(heard, QStringList({ "textChange été", "enter été" }));
}

TEST_F(TextInputTest, whatIsComposedCountsAsTyped)
{
    int changes = 0;
    input->listen(text::Change, input.get(), [&] { ++changes; });
    input->takeFocus();
    type("la");
    // Puts the caret between the two letters, so the composition must show up there and not at the
    // end.
    key(Qt::Key_Left);
    compose("é");
    EXPECT_EQ(input->text(), "léa");
    EXPECT_EQ(changes, 3);

    input->setText({});
    // Counts what is already in the field, so the answer depends on how much was taken before. The
    // whole word of 6 letters would be refused; "volc" shows that it is asked about in smaller
    // pieces until 4 are in.
    input->setAccepts([&](const QString& text) { return input->text().size() + text.size() <= 4; });
    compose("volcan");
    compose({}, "volcan");
    EXPECT_EQ(input->text(), "volc");
}

TEST_F(TextInputTest, oneQuestionForTypingPastesAndCompositions)
{
    input->setMaxLength(5);
    input->setAccepts([](const QString& text) { return !text.contains('!'); });
    input->takeFocus();
    // Typed letters are judged one by one: the "!" is dropped and its neighbours stay. The pasted
    // line break becomes a space, which makes "abc d" and fills the 5 places.
    type("a!b");
    paste("c\nd"); // one line
    EXPECT_EQ(input->text(), "abc d");
    type("e");
    EXPECT_EQ(input->text(), "abc d");
    key(Qt::Key_Backspace);
    key(Qt::Key_Backspace);
    compose({}, "!");
    // A paste is judged as a whole, so the "x" isn't taken either, though there is room for it.
    paste("!x");
    EXPECT_EQ(input->text(), "abc");
    paste("<b>long</b>");
    // Pasted as plain characters, not as markup, and cut to the two places that are free.
    EXPECT_EQ(input->text(), "abc<b");
}

TEST_F(TextInputTest, aPasswordStaysOutOfTheDocumentAndTheClipboard)
{
    input->setMasked(true);
    input->setText("secret");
    input->takeFocus();
    key(Qt::Key_Home);
    // Takes away the first letter, and the next key puts a capital in its place. This shows that
    // the caret's place in the masked text matches the one in the real text.
    key(Qt::Key_Delete);
    type("S");
    key(Qt::Key_End);
    // Selects the last letter, which the paste then replaces; the composed letter follows at the
    // end.
    key(Qt::Key_Left, Qt::ShiftModifier);
    paste("T!");
    compose({}, "é");
    EXPECT_EQ(input->text(), QString::fromUtf8("SecreT!é"));

    QGuiApplication::clipboard()->setText("before");
    input->selectAll();
    key(Qt::Key_C, Qt::ControlModifier, "\x03");
    // Cutting must not remove anything either. The next letter still finds everything selected and
    // replaces it.
    key(Qt::Key_X, Qt::ControlModifier, "\x18");
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "before");
    // What the document holds could be read by others, such as the clipboard or an undo, so the
    // true letters must not be in it.
    const auto* native = dynamic_cast<NativeText*>(stage->scene().focusItem());
    ASSERT_TRUE(native);
    EXPECT_FALSE(native->toPlainText().contains('S'));
    type("n");
    EXPECT_EQ(input->text(), "n");
    // An undo would bring back the mask's characters or an older text.
    key(Qt::Key_Z, Qt::ControlModifier, "\x1a");
    EXPECT_EQ(input->text(), "n");
    input->setMasked(false);
    EXPECT_EQ(input->text(), "n");
}

TEST_F(TextInputTest, selectsWithThePointerAlsoWhenTurned)
{
    input->setText("un deux trois");
    input->moveTo(150, 20);
    input->setRotation(90);
    input->setScale(1.5);
    stage->update();
    // Given in the field's own units and then mapped, so the points stay right whatever the turn
    // and the scale.
    const auto word = input->toStage({ 45, 22 }); // in "deux"
    stage->click(word);
    // The clock is held, so no time passes between the two clicks and they count as a double
    // click, which selects the word.
    stage->click(word);
    type("X");
    EXPECT_EQ(input->text(), "un X trois");

    // From edge to edge of the field, so that the whole text is selected and replaced.
    stage->drag(input->toStage({ 1, 22 }), input->toStage({ 199, 30 }));
    type("Y");
    EXPECT_EQ(input->text(), "Y");
}

TEST_F(TextInputTest, theTabKeyGoesThroughTheFieldsThatCanBePressed)
{
    auto disabled = stage->content().make<TextInput>(), last = stage->content().make<TextInput>();
    disabled->moveTo(0, 60);
    disabled->setEnabled(false);
    last->moveTo(0, 120);
    stage->update();
    input->takeFocus();
    key(Qt::Key_Tab, {}, "\t");
    // The disabled field lies between the two but is passed over. After the last field the key
    // begins again with the first, and backwards likewise.
    EXPECT_EQ(stage->focus(), last.get());
    key(Qt::Key_Tab, {}, "\t");
    EXPECT_EQ(stage->focus(), input.get());
    key(Qt::Key_Backtab, Qt::ShiftModifier);
    EXPECT_EQ(stage->focus(), last.get());
    EXPECT_EQ(input->text() + last->text(), "");
}

TEST_F(TextInputTest, maySetOrDropItselfWhileItIsTypedIn)
{
    input->takeFocus();
    input->listen(text::Change, input.get(), [&] {
        if (input->text() == "ab")
            input->setText("c");
        if (input->text() == "cd") {
            input->removeFromParent();
            // Drops the last reference to the field from within its own event. The key's handling
            // has to end without touching it again, and typing afterwards goes nowhere.
            input.reset();
        }
    });
    type("ab");
    EXPECT_EQ(input->text(), "c");
    type("d");
    EXPECT_EQ(input, nullptr);
    type("e");
    // Carries out deletions that Qt has put off, so that a mistake in them shows up in this test
    // and not in a later one.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

TEST_F(TextInputTest, showsItsTextInPicturesWithoutTheCaret)
{
    input->setText("texte");
    const auto resting = input->snapshot();
    input->setText("");
    // Without its text the picture has to differ, which proves that the text was drawn. The prompt
    // is tested in the same way.
    EXPECT_NE(input->snapshot(), resting);
    input->setPrompt("Rechercher");
    const auto prompt = input->snapshot();
    input->setPrompt("");
    EXPECT_NE(input->snapshot(), prompt);
}

TEST_F(TextInputTest, aFingerScrollsALongTextThatIsOnlyRead)
{
    auto area = stage->content().make<TextArea>();
    area->resizeTo(200, 60);
    area->setText("un\ndeux\ntrois\nquatre\ncinq\nsix");
    area->setEditable(false);
    stage->update();
    int clicks = 0;
    area->listen(pointer::Click, area.get(), [&] { ++clicks; });
    // Reaches for the inner text item, because its y shows how far the text has scrolled. This
    // depends on how the display is built inside.
    const auto* native = area->textDisplay->children().front()->graphicsItem()->childItems().front();
    const auto top = native->y();
    const auto drag = [&](double from, double to) {
        stage->drag({ 50, from }, { 50, to });
        stage->update();
        // Measured from the resting place, not from the drag's start: 40 up gives -40, and 40 down
        // again gives 0.
        return native->y() - top;
    };
    stage->click(*area);
    area->resizeTo(250, 60); // the tablet is turned
    stage->update();
    EXPECT_EQ(drag(50, 10), -40);
    EXPECT_EQ(drag(10, 50), 0);
    EXPECT_EQ(drag(10, 50), 0) << "its end";
    // The one click is the tap above; the three drags count as none.
    EXPECT_EQ(clicks, 1);
}

TEST_F(TextInputTest, aLongTextScrollsToTheCaret)
{
    auto area = stage->content().make<TextArea>();
    area->resizeTo(200, 60);
    area->moveTo(0, 100);
    stage->update();
    area->takeFocus();
    type("a");
    for (int line = 0; line < 6; ++line)
        key(Qt::Key_Return, {}, "\r");
    EXPECT_EQ(area->text(), "a\n\n\n\n\n\n");
    const auto* native = stage->scene().focusItem();
    EXPECT_LT(native->pos().y(), -50);

    input->setText(QString(100, 'm'));
    input->takeFocus();
    key(Qt::Key_End);
    // The same sideways: a hundred wide letters need far more than the field's 200 units, and Home
    // brings their beginning back.
    EXPECT_LT(stage->scene().focusItem()->pos().x(), -500);
    key(Qt::Key_Home);
    EXPECT_GT(stage->scene().focusItem()->pos().x(), -10);
}
