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
        auto alert = stage->content().make<Alert>();
        for (const auto* type : { "confirm", "cancel" })
            alert->listen(type, stage.get(), [this](Event& event) { answers << event.type().text(); });
        stage->update();
        return alert;
    }
    void click(View& alert, const char* button)
    {
        auto* found = alert.find(button);
        ASSERT_TRUE(found) << button;
        stage->click(*found);
        stage->update();
    }

    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    QStringList answers;
};

} // namespace

TEST_F(Alerts, questionKeepsStandingUntilItIsConfirmed)
{
    auto alert = show<CloseAlert>();
    alert->setClosesApplication(true);
    click(*alert, "cancelButton");
    click(*alert, "closeButton");
    click(*alert, "confirmButton");
    EXPECT_EQ(answers, QStringList({ "cancel", "cancel", "confirm" }));

    for (const auto* button : { "cancelButton", "closeButton", "confirmButton" })
        EXPECT_FALSE(alert->find(button)) << button;
    EXPECT_EQ(alert->parent(), &stage->content());
}

TEST_F(Alerts, questionOfOthersOnlyAnswers)
{
    auto alert = show<CloseAlert>();
    click(*alert, "confirmButton");
    EXPECT_TRUE(alert->find("confirmButton"));

    alert->listen(CloseAlert::CONFIRM, alert.get(), &View::removeFromParent);
    click(*alert, "confirmButton");
    EXPECT_FALSE(alert->parent());
}

TEST_F(Alerts, noticeIsAcknowledgedByEitherButton)
{
    auto alert = show<CustomAlert>();
    click(*alert, "confirmButton");
    click(*alert, "closeButton");
    EXPECT_EQ(answers, QStringList({ "confirm", "confirm" }));
}

TEST_F(Alerts, roundButtonAnswersBesideItsBox)
{
    auto alert = show<CustomAlert>();
    const auto box = alert->find("closeButton")->stageBox();
    stage->click({ box.right() + 5, box.top() - 5 });
    stage->click({ box.right() + 14, box.center().y() });
    EXPECT_EQ(answers, QStringList("confirm"));
}

TEST_F(Alerts, coverWhatLiesBeneath)
{
    int clicks = 0;
    auto page = stage->content().make<Plate>();
    page->fillParent();
    page->listen(pointer::Click, page.get(), [&] { ++clicks; });
    const auto pressBeside = [&](const std::shared_ptr<View>& alert) {
        stage->click(QPointF(5, 5));
        alert->removeFromParent();
    };
    pressBeside(show<CloseAlert>());
    pressBeside(show<CustomAlert>());
    pressBeside(show<engine::AndroidAlert>());
    EXPECT_EQ(clicks, 0);
}

TEST_F(Alerts, noticeForAnimationsGoesWithAClick)
{
    auto alert = show<engine::AndroidAlert>();
    stage->click(QPointF(5, 5));
    EXPECT_FALSE(alert->parent());
}
