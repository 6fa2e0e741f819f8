/*
 * Closes alerts by button, by stage->back() or by a click, and checks whether they go and which
 * answer they give. show() opens an alert over the content and collects its confirm and cancel
 * events in answers, and click() presses a button by its name.
 */
#include "engine/dialogs/AndroidAlert.h"
#include "engine/dialogs/CloseAlert.h"
#include "engine/dialogs/CustomAlert.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

using namespace runtime;
using engine::CloseAlert;
using engine::CustomAlert;

namespace {

// A page with one alert over it.
class Alerts : public testing::Test {
protected:
    template <class Alert>
    std::shared_ptr<Alert> show()
    {
        auto alert = std::make_shared<Alert>("Le texte");
        for (const auto* type : { "confirm", "cancel" })
            alert->listen(type, stage.get(), [this](Event& event) { answers << event.type().text(); });
        alert->open(stage->content(), true);
        return alert;
    }
    void click(const char* button)
    {
        auto* found = stage->find(button);
        ASSERT_TRUE(found) << button;
        stage->click(*found);
        stage->update();
    }

    QStringList answers; // outlives the stage, which closes the alerts, too
    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
};

} // namespace

TEST_F(Alerts, goWithTheirAnswer)
{
    const struct {
        std::function<void()> act;
        const char *question, *notice; // what they tell then
    } cases[] = {
        { [this] { click("confirmButton"); }, "confirm", "confirm" },
        { [this] { click("closeButton"); }, "cancel", "confirm" },
        { [this] { stage->back(); }, "cancel", "confirm" },
    };
    // Each way out is tried on both kinds. Dismissing a question means cancel, while a notice has
    // nothing to refuse and gives confirm. The pair in answers follows the order of the two show()
    // calls.
    for (const auto& [act, question, notice] : cases) {
        answers.clear();
        show<CloseAlert>();
        act();
        EXPECT_FALSE(stage->find("confirmButton"));
        show<CustomAlert>();
        act();
        EXPECT_FALSE(stage->find("confirmButton"));
        EXPECT_EQ(answers, QStringList({ question, notice }));
    }
}

TEST_F(Alerts, whoHasConfirmedToQuitSeesNothingElseUntilItHappens)
{
    auto alert = show<CloseAlert>();
    // With this set, going back doesn't cancel the alert. Once confirmed it loses its buttons and
    // covers the whole stage, so further steps back and clicks end there and add no second answer.
    alert->setClosesApplication(true);
    stage->back(); // asked again
    EXPECT_TRUE(alert->isOpen());
    click("confirmButton");
    for (const auto* button : { "cancelButton", "closeButton", "confirmButton" })
        EXPECT_FALSE(stage->find(button)) << button;
    EXPECT_EQ(alert->stageBox(), stage->box());

    EXPECT_TRUE(stage->back());
    stage->click(QPointF(5, 5));
    EXPECT_TRUE(alert->isOpen());
    EXPECT_EQ(answers, QStringList("confirm"));
}

TEST_F(Alerts, roundButtonAnswersBesideItsBox)
{
    auto alert = show<CustomAlert>();
    const auto box = alert->closeButton->stageBox();
    // The miss has to come first, since a hit closes the alert. 14 pixels to the side is too far,
    // but 5 right of and 5 above the corner, about 7 away, still counts.
    stage->click({ box.right() + 14, box.center().y() });
    EXPECT_TRUE(alert->isOpen());
    stage->click({ box.right() + 5, box.top() - 5 });
    EXPECT_FALSE(alert->isOpen());
}

TEST_F(Alerts, noticeForAnimationsGoesWithAClick)
{
    int clicks = 0;
    // The page fills the content below the notice and counts clicks. The click that closes the
    // notice must not reach it.
    auto page = stage->content().make<Plate>();
    page->fillParent();
    page->listen(pointer::Click, page.get(), [&] { ++clicks; });
    auto alert = stage->content().make<engine::AndroidAlert>();
    stage->update();
    stage->click(QPointF(5, 5));
    EXPECT_FALSE(alert->parent());
    EXPECT_EQ(clicks, 0);
}
