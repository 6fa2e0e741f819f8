#pragma once

#include "engine/exercises/activity/IActivity.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

// An activity alone on a stage, in place of the one before.
template <std::derived_from<engine::IActivity> Activity>
class ActivityTest : public testing::Test {
protected:
    void show(auto content)
    {
        stage->content().removeChildren();
        activity = std::make_shared<Activity>(std::move(content));
        activity->renderContent(stage->content());
        stage->update();
    }
    void check(bool isClicked = true)
    {
        activity->setCheckClicked(isClicked);
        activity->check();
    }
    // The first letter of its colour, and "!" when it can't be changed.
    static QString marks(const engine::ItemDisplay& display)
    {
        return QStringList{ "", "C", "W", "S", "P" }[int(display.feedback())]
            + (display.isAnswerable() ? "" : "!");
    }

    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create({ 900, 500 });
    std::shared_ptr<Activity> activity;
};
