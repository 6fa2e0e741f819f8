/*
 * Feeds a panel of classes and pupils with a small school and taps its rows as a reader would. The
 * fixture hears the panel's data requests on the stage and notes them in asked, which is where the
 * tests read the outcome. The panel gets its data first; rows are then found by the text they
 * show.
 */
#include "engine/events/BookApplicationEvent.h"
#include "engine/players/users/UsersPanel.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;
using namespace engine;

namespace {

class UsersPanelTest : public testing::Test {
protected:
    UsersPanelTest()
    {
        stage->listen(BookApplicationEvent::VC_USER_DATA_REQUEST, stage.get(), [this](Event& event) {
            // Pupil id and resource code are joined before they are noted: 12 and /zoom give
            // "12/zoom".
            asked << event.info()["user_id"].toText() + event.info()["resource_code"].toText();
        });
        stage->update();
    }

    static Value pupil(int id, const char* name)
    {
        return Value::object({ { "id", id }, { "first_name", name } });
    }
    static Value school()
    {
        const auto named = [](int id, const char* name, std::vector<Value> pupils) {
            return Value::object(
                { { "id", id }, { "name", name }, { "users", Value::list(std::move(pupils)) } });
        };
        return Value::object({ { "classrooms",
                                   Value::list({ named(1, "5e A", { pupil(11, "Ana"), pupil(12, "Bilal") }),
                                       named(2, "5e B", {}) }) },
            { "students", Value::list({ pupil(21, "Chloé") }) }, { "resource_code", "/zoom" } });
    }

    // Taps the row that shows this text.
    void tap(const QString& text)
    {
        stage->update();
        auto* list = dynamic_cast<List*>(stage->find("list"));
        // A failed assertion leaves tap() only; the test that called it goes on.
        ASSERT_TRUE(list);
        for (int index = 0; index < list->count(); ++index) {
            auto& row = *list->rowAt(index);
            // The first child of a row has to be a Label, as the cast to a reference throws
            // otherwise.
            if (dynamic_cast<Label&>(*row.children()[0]).text() == text)
                return stage->click(row);
        }
        FAIL() << "there is no " << qPrintable(text);
    }

    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    std::shared_ptr<UsersPanel> panel = stage->content().make<UsersPanel>();
    QStringList asked;
};

} // namespace

TEST_F(UsersPanelTest, findsAPupilInAClassOrOutside)
{
    panel->setData(school());
    EXPECT_FALSE(panel->isSelected());
    stage->click(*panel);
    tap("5e B"); // nobody is in it
    tap("5e A");
    tap("Bilal");
    // A second tap on the chosen pupil asks nothing more, so asked holds one entry.
    tap("Bilal");
    EXPECT_EQ(asked, QStringList({ "12/zoom" }));

    stage->click(*stage->find("backButton"));
    tap("5e A"); // the same again
    tap("Ana");
    stage->click(*stage->find("backButton"));
    // Chloé belongs to no class and stands in the same list as the classes.
    tap("Chloé");
    EXPECT_EQ(asked, QStringList({ "12/zoom", "11/zoom", "21/zoom" }));
}

TEST_F(UsersPanelTest, beginsWithThePupilWhoWasChosenBefore)
{
    auto users = school();
    // The class is given as text and the pupil as a number; both have to match the numeric ids.
    users.set("preselectedClass", "1");
    users.set("preselectedUser", 12);
    panel->setData(users);
    EXPECT_TRUE(panel->isSelected());
    EXPECT_EQ(asked, QStringList({ "12/zoom" }));
    // Ana's row can be tapped at once because her class is already open.
    tap("Ana");

    panel->setData(nullptr);
    panel->setData(users); // it counts once
    EXPECT_EQ(asked, QStringList({ "12/zoom", "11/zoom" }));
}
