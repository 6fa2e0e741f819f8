/*
 * Drives the rich text editor and the colour picker on a stage of their own, with clicks, drags,
 * typing and selections, and then reads back markup, styles, boxes and colours. The fixture's
 * open() loads the markup, records which of Save and Cancel is dispatched, closes the editor on
 * either and shows it. Selections are set on the text area directly, followed by the event that
 * the tools listen to. Tests that need a second editor replace the shared pointer first, then call
 * open() again.
 */
#include "engine/board/editor/ColorPickerCallout.h"
#include "engine/board/editor/DravelleExtendedRichTextEditor.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/values/Xml.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace runtime;
using Editor = DravelleExtendedRichTextEditor;

namespace {

class RichTextEditorTest : public testing::Test {
protected:
    void open(const QString& markup)
    {
        editor->setHtmlText(markup);
        for (const auto type : { Editor::Save, Editor::Cancel })
            editor->listen(type, editor.get(), [this, type] {
                heard << type.text();
                editor->close();
            });
        editor->open(stage->content(), true);
        stage->update();
    }
    template <class V = View>
    V& find(const QString& name)
    {
        // The cast gives null both for a missing name and for a view of another type, so the
        // message names what was looked for.
        auto* view = dynamic_cast<V*>(editor->find(name));
        EXPECT_TRUE(view) << name.toStdString();
        return *view;
    }
    void tap(const QString& name)
    {
        stage->click(find(name));
        stage->update();
    }
    bool isOn(const QString& name) { return find<ToggleButton>(name).isSelected(); }
    void select(int from, int to)
    {
        editor->textArea().select({ from, to });
        // Setting the range comes first and the event second, so that the tools read the new range
        // when they hear of it.
        editor->textArea().dispatch(text::Select);
    }

    QStringList heard;
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<Editor> editor = std::make_shared<Editor>();
};

} // namespace

TEST_F(RichTextEditorTest, itsToolsWriteTheSelectionAndShowIt)
{
    open("<p>un deux</p><p>trois</p>");
    // Positions count from 0 and the end is excluded: in "un deux" the d is at 3 and the x at 6,
    // so 3 to 7 is "deux".
    select(3, 7);
    tap("boldButton");
    tap("right");
    EXPECT_EQ(editor->htmlText(), "<p align=\"right\">un <b>deux</b></p><p>trois</p>");
    EXPECT_TRUE(isOn("boldButton"));
    // The paragraph break takes position 7, so 8 to 9 is the t of "trois", which is neither bold
    // nor aligned right.
    select(8, 9);
    EXPECT_FALSE(isOn("boldButton"));
    EXPECT_TRUE(isOn("left"));
    tap("bulletButton");
    EXPECT_TRUE(editor->htmlText().endsWith("<li>trois</li>"));
}

TEST_F(RichTextEditorTest, aCaretTakesTheStyleForWhatIsTypedNext)
{
    open("ab");
    tap("italicButton");
    // Choosing a style at a caret changes no text, so the markup comes back without the paragraph
    // that it gets once something is typed.
    EXPECT_EQ(editor->htmlText(), "ab"); // as it was read
    stage->type("c");
    EXPECT_EQ(editor->htmlText(), "<p>ab<i>c</i></p>");
}

TEST_F(RichTextEditorTest, theAddressTypedForASelectionIsItsLink)
{
    open("un deux trois");
    tap("linkButton");
    auto& field = find<TextInput>("linkTextInput");
    // Without a selection there is nothing to link, so the field stays disabled until select() has
    // run.
    EXPECT_FALSE(field.isEnabled());
    select(0, 2);
    stage->click(field);
    field.selectAll();
    stage->type("http://a.fr");
    tap("confirmLinkButton");
    EXPECT_EQ(editor->textArea().styleOf({ 0, 2 }).link, "http://a.fr");

    // Confirming here must not carry the address of "un" over to "deux".
    select(3, 7); // nothing is typed for it
    tap("confirmLinkButton");
    EXPECT_EQ(editor->textArea().styleOf({ 3, 7 }).link, "");

    stage->click(field);
    field.selectAll();
    stage->type("http://b.fr");
    // The click moves the focus and the selection together, so the address has to go to 3 to 7 and
    // not to wherever the caret lands.
    stage->click(editor->textArea()); // the end of the edit applies it, to what was selected then
    EXPECT_EQ(editor->textArea().styleOf({ 3, 7 }).link, "http://b.fr");

    // One letter inside the link is enough to remove it from the whole of "deux", underline
    // included, while the link on "un" stays.
    select(4, 5);
    tap("removeLinkButton");
    const auto style = editor->textArea().styleOf({ 3, 7 });
    EXPECT_EQ(style.link, "");
    EXPECT_EQ(style.isUnderlined, false);
    EXPECT_EQ(editor->textArea().styleOf({ 0, 2 }).link, "http://a.fr");
}

TEST_F(RichTextEditorTest, aSpecialCharacterTakesThePlaceOfTheSelection)
{
    const auto sets
        = XmlNode::parse(u"<c><set><name>Grec</name><numCols>2</numCols><item><value>α</value></item>"
                         u"<item><value>αβ</value></item></set></c>");
    editor->setSymbolsList(Value::list({ sets->child(u"set") }));
    open("abc");
    select(1, 2);
    tap("specialCharactersButton");
    const auto& grid = find("setList");
    // With two columns, three quarters of the width is the middle of the second one, so this picks
    // "αβ". The "!" typed next shows that the caret stands behind both characters and that typing
    // goes to the text again.
    stage->click(grid.toStage({ grid.width() * 0.75, 20 }));
    stage->type("!");
    EXPECT_EQ(editor->text(), QString::fromUtf8("aαβ!c"));
}

TEST_F(RichTextEditorTest, whatIsWrittenIsKeptHoweverItIsClosed)
{
    open("texte");
    // The corner lies beside the editor, so this closes it without any of its buttons. Text that
    // was written is saved, an empty editor reports a cancel.
    stage->click({ 5, 5 });
    EXPECT_EQ(heard, QStringList("save"));
    heard.clear();

    editor = std::make_shared<Editor>();
    open("");
    stage->click({ 5, 5 });
    EXPECT_EQ(heard, QStringList("cancel"));
    heard.clear();

    editor = std::make_shared<Editor>();
    open("texte");
    stage->back();
    EXPECT_EQ(heard, QStringList("save"));
}

TEST_F(RichTextEditorTest, itStaysWhereItWasPutWhileTextIsSelected)
{
    open("texte");
    // Drags from the middle of a view and returns the editor's box after the layout has been
    // updated, so that each step can be compared with the one before.
    const auto drag = [&](const View& from, QPointF by) {
        const auto start = from.stageBox().center();
        stage->drag(start, start + by);
        stage->update();
        return editor->stageBox();
    };
    const auto before = editor->stageBox();
    EXPECT_EQ(drag(find("moveHandle"), { 50, 40 }), before.translated(50, 40));
    const auto placed = drag(find("resizeIcon"), { 30, 60 });
    EXPECT_EQ(placed.topLeft(), before.topLeft() + QPointF(50, 40));
    EXPECT_GT(placed.height(), before.height() + 30);
    // A drag inside the text selects, so it must leave the box as the two handles placed it.
    EXPECT_EQ(drag(editor->textArea(), { 100, -50 }), placed);

    // The intersection with the stage is the part still in sight after a drag far beyond the lower
    // left corner. Both its sides must be large enough to touch.
    const auto away = drag(find("moveHandle"), { -5000, 5000 }) & stage->box();
    EXPECT_GE(std::min(away.width(), away.height()), theme::Touch) << "it can be pulled back";
}

TEST_F(RichTextEditorTest, itGrowsOnDenseScreensAsFarAsThereIsRoom)
{
    // The scale multiplies a width of 640: 1280 of 2048, then 640 of 1024. In the last case the
    // window is the limit, as 800 / 640 = 1.25.
    const struct {
        PlatformInfo device;
        QSizeF window;
        double scale;
    } cases[] = {
        { { .system = System::Ios, .screen = { 2048, 1536 } }, { 2048, 1536 }, 2 },
        { { .system = System::Ios, .screen = { 1024, 768 } }, { 1024, 768 }, 1 },
        { { .system = System::Android, .screen = { 800, 1280 }, .density = 240 }, { 800, 1280 }, 1.25 },
    };
    for (const auto& [device, window, scale] : cases) {
        PlatformInfo::replace(device);
        stage = Stage::create(window);
        editor = std::make_shared<Editor>();
        open("");
        stage->update();
        const auto box = editor->stageBox();
        EXPECT_NEAR(box.width(), 640 * scale, 1);
        EXPECT_NEAR(box.center().x(), window.width() / 2, 1);
        EXPECT_LE(box.top(), 300);
        editor->close();
    }
    // The platform information outlives the test, so the default is put back for those that
    // follow.
    PlatformInfo::replace({});
}

TEST(ColorPickerTest, aColourComesFromThePaletteOrTheField)
{
    auto stage = Stage::create({ 800, 600 });
    auto picker = stage->content().make<ColorPicker>();
    int changes = 0;
    picker->listen(ColorPicker::Change, picker.get(), [&] { ++changes; });
    stage->update();

    // Anything but plain hex digits gives black, a leading # included. The last three rows choose
    // black again and again, and still count as changes, which makes five.
    const std::pair<const char*, unsigned> cases[] = {
        { "ff0000", 0xFF0000 },
        { "0000ff", 0x0000FF },
        { "#ff0000", 0 },
        { "fg", 0 },
        { "", 0 },
    };
    for (const auto& [typed, rgb] : cases) {
        stage->click(*picker);
        stage->update();
        auto& field = picker->callout().hexField();
        stage->click(field);
        field.selectAll();
        // Deleting first matters for the empty row: typing nothing over a selection would leave
        // the old digits there.
        stage->keyDown(Qt::Key_Delete);
        stage->type(QString(typed) + "\n");
        EXPECT_EQ(picker->selectedColor(), theme::rgb(rgb)) << typed;
    }
    EXPECT_EQ(changes, 5);

    stage->click(*picker);
    stage->update();
    auto& palette = picker->callout().palette();
    // Hovering near the lower right corner previews white in the field without choosing it, so the
    // count stays at 5 when a click elsewhere closes the callout.
    stage->move(palette.toStage(QPointF(palette.width() - 3, palette.height() - 3)));
    EXPECT_EQ(picker->callout().hexField().text(), "ffffff");
    stage->click({ 790, 590 });
    EXPECT_EQ(changes, 5); // closed without a choice
    stage->click(*picker);
    stage->update();
    // The palette was fetched before the callout closed, so this relies on the picker showing the
    // same callout again.
    stage->click(palette.toStage(QPointF(palette.width() - 3, palette.height() - 3)));
    EXPECT_EQ(picker->selectedColor(), theme::rgb(0xFFFFFF));
}
