/*
 * Checks the panel in which annotation sets are chosen, named, added and removed, and the button
 * for favorites. The panel changes no sets itself: it sends events up to the window, where the
 * fixture notes them as a name followed by JSON. The tests compare that list exactly, so an event
 * too many fails them just as a missing one does. Rows exist while the list is open, and the
 * helpers open it when needed.
 */
#include "engine/events/BookApplicationEvent.h"
#include "engine/players/sets/AnnotationsPanel.h"
#include "engine/players/sets/FavoriteButton.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;
using Tell = engine::BookApplicationEvent;

namespace {

// A window with the panel, and what it hears from there.
class Sets : public testing::Test {
protected:
    Sets()
    {
        window->fillParent();
        panel->resizeTo(200, 40);
        for (const auto& type : { Tell::ANNOTATION_LIST_SELECTION, Tell::ADD_ANNOTATION_LIST,
                 Tell::RENAME_ANNOTATION_LIST, Tell::REMOVE_ANNOTATION_LIST })
            window->listen(type, stage.get(),
                [this](Event& event) { heard << event.type().text() + ' ' + json::write(event.info()); });
        // Set 1 is the selected one at the start of the tests, so the label begins as its name.
        panel->setData(
            Value::list({ set(0, "Gérer les annotations"), set(1, "Révisions", true), set(2, "Exposé") }));
        stage->update();
    }

    static Value set(int id, const char* name, bool isSelected = false)
    {
        auto set = Value::object({ { "id", id }, { "name", name } });
        if (isSelected)
            set.set("selected", true);
        return set;
    }
    void click(View* view)
    {
        // A view that was not found fails here, before it is dereferenced. The assertion leaves
        // this helper but not the test.
        ASSERT_TRUE(view);
        stage->click(*view);
        stage->update();
    }
    void click(const char* name) { click(stage->find(name)); }
    View& row(int index)
    {
        // The panel is selected while its list is open. Clicking it then would be one click too
        // many, so it is clicked just when the list is closed.
        if (!panel->isSelected())
            click(panel.get());
        return *dynamic_cast<List&>(*stage->find("list")).rowAt(index);
    }
    // Shown while the pointer is over the row.
    View* buttonIn(int index, const char* name)
    {
        // The row comes first, as this opens the list. The pointer is then moved in the row's own
        // coordinates, and the buttons appear with the update. Without such a button the result is
        // null.
        auto& pointed = row(index);
        stage->move(pointed.toStage({ 20, 20 }));
        stage->update();
        return pointed.find(name);
    }

    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<View> window = stage->content().make<View>();
    std::shared_ptr<engine::AnnotationsPanel> panel = window->make<engine::AnnotationsPanel>();
    QStringList heard;
};

} // namespace

TEST_F(Sets, onlyAnotherSetIsChosen)
{
    EXPECT_EQ(panel->label(), "Révisions");
    click(&row(1));
    // Choosing the current set again changes nothing: the list stays open and no event is sent.
    EXPECT_TRUE(panel->isSelected());
    EXPECT_EQ(heard, QStringList());

    click(&row(2));
    EXPECT_FALSE(panel->isSelected());
    EXPECT_EQ(panel->label(), "Exposé");
    EXPECT_EQ(heard, QStringList(R"(ANNOTATION_LIST_SELECTION {"id":2})"));
}

TEST_F(Sets, lastOfSeveralSelectedSetsIsTheCurrentOne)
{
    panel->setData(Value::list({ set(0, "A", true), set(1, "B", true), set(2, "C") }));
    // Two sets are marked as selected, and the later one counts. With none marked, or with no
    // data, the label is empty.
    EXPECT_EQ(panel->label(), "B");
    panel->setData(Value::list({ set(0, "A") }));
    EXPECT_EQ(panel->label(), "");
    panel->setData(nullptr);
    EXPECT_EQ(panel->label(), "");
}

TEST_F(Sets, buttonsOfARowChooseNothing)
{
    // Set 0 can be neither renamed nor removed, even under the pointer.
    EXPECT_FALSE(buttonIn(0, "renameBtn"));
    EXPECT_FALSE(buttonIn(0, "deleteBtn"));
    click(buttonIn(2, "renameBtn"));
    // The click stays with the button: the list is still open, the label is the same, and nothing
    // is sent before a name is saved.
    EXPECT_TRUE(panel->isSelected());
    EXPECT_EQ(panel->label(), "Révisions");
    EXPECT_EQ(heard, QStringList());

    EXPECT_TRUE(buttonIn(1, "renameBtn"));
    EXPECT_FALSE(row(2).find("renameBtn")); // the pointer has left it
}

TEST_F(Sets, buttonsOfARowAreThereForFingers)
{
    // Replaced before the list is first opened, so that its rows are made for a touch screen and
    // have their buttons without a pointer.
    PlatformInfo::replace(PlatformInfo{ .hasTouchScreen = true });
    EXPECT_FALSE(row(0).find("renameBtn"));
    EXPECT_TRUE(row(2).find("renameBtn"));
    EXPECT_TRUE(row(2).find("deleteBtn"));
    PlatformInfo::replace({});
}

TEST_F(Sets, nameGoesToTheSetThatWasAskedFor)
{
    click(buttonIn(2, "renameBtn"));
    stage->type("Volcans");
    // Nothing that comes in between changes what the name is for.
    stage->find("newBtn")->dispatch(PointerEvent(pointer::Click, {}));
    // Asks for set 1 while a name for set 2 is being typed. The name still goes out with id 2, and
    // this request does not reach the window.
    row(1).dispatch(Tell(Tell::RENAME_ANNOTATION_LIST, set(1, "Révisions"), true));
    click("saveBtn");
    EXPECT_EQ(heard, QStringList(R"(RENAME_ANNOTATION_LIST {"name":"Volcans","id":2})"));
    EXPECT_FALSE(stage->find("saveBtn"));
}

TEST_F(Sets, noSetIsLeftWithoutAName)
{
    click(buttonIn(2, "renameBtn"));
    stage->type(" ");
    // A name of spaces alone is not sent, so the set keeps the one it has.
    click("saveBtn");
    EXPECT_EQ(heard, QStringList());

    click(panel.get());
    click("newBtn");
    // Nothing was typed for the new set, so it is added under the name that was proposed.
    click("saveBtn");
    EXPECT_EQ(heard, QStringList(R"(ADD_ANNOTATION_LIST {"name":"Nouveau jeu"})"));
}

TEST_F(Sets, newSetIsNamedFirst)
{
    click(panel.get());
    click("newBtn");
    stage->type("Brouillon");
    // A click beside the panel gives up the name. "Brouillon" is missing from the events compared
    // at the end.
    stage->click(QPointF(5, 700));
    stage->update();
    EXPECT_FALSE(stage->find("saveBtn"));

    click(panel.get());
    click("newBtn");
    // The line break at the end saves the name, with no click on the button.
    stage->type("Exposé\n");
    EXPECT_EQ(heard, QStringList(R"(ADD_ANNOTATION_LIST {"name":"Exposé"})"));
}

TEST_F(Sets, removalIsConfirmed)
{
    click(buttonIn(2, "deleteBtn"));
    // The list closes as soon as removal is asked for, before the answer. Cancelling sends
    // nothing.
    EXPECT_FALSE(panel->isSelected());
    click("cancelButton");
    EXPECT_EQ(heard, QStringList());

    click(buttonIn(2, "deleteBtn"));
    click("confirmButton");
    EXPECT_EQ(heard, QStringList(R"(REMOVE_ANNOTATION_LIST {"id":2})"));

    click(buttonIn(2, "deleteBtn"));
    // Going back first closes the question and reports that it did so. The second time nothing is
    // left to close, and the result is false.
    EXPECT_TRUE(stage->back());
    EXPECT_FALSE(stage->find("confirmButton"));
    EXPECT_FALSE(stage->back());

    click(buttonIn(2, "deleteBtn"));
    // The question must not outlive the window that asked it, though it is looked for on the whole
    // stage.
    window->removeFromParent();
    EXPECT_FALSE(stage->find("confirmButton"));
}

TEST_F(Sets, favoriteIsToldByItsNewState)
{
    auto button = window->make<engine::players::FavoriteButton>();
    // Moved clear of the panel, which is 200 wide, so that the clicks reach the button.
    button->moveTo(500, 0);
    stage->update();
    for (const auto& type : { Tell::ADD_FAVORITE, Tell::REMOVE_FAVORITE })
        window->listen(type, stage.get(), [this](Event& event) { heard << event.type().text(); });
    // Setting the state in code sends no event, although the listeners are already there. The
    // first click then turns true into false and tells of a removal, the second tells of an
    // addition.
    button->setIsFavorite(true);
    click(button.get());
    click(button.get());
    EXPECT_EQ(heard, QStringList({ "REMOVE_FAVORITE", "ADD_FAVORITE" }));
    EXPECT_TRUE(button->isFavorite());
}
