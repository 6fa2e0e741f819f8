#pragma once

#include "engine/editors/EditorMediator.h"
#include "engine/lessons/LessonsController.h"
#include "engine/lessons/LessonsView.h"

namespace engine::lessons {

// Opens the lesson editor, on its list or with one lesson, and keeps what is made in it.
class LessonsMediator : public editors::EditorMediator {
public:
    LessonsMediator()
        : EditorMediator(std::make_shared<LessonsController>())
    {
    }

protected:
    std::shared_ptr<PlayerView> makeView() const override { return std::make_shared<LessonsView>(); }
    void run(const runtime::Value& command) override;
    bool storeDocument() override;
    runtime::Value documentId() const override { return lesson()->getData().id.toInt(); }

private:
    LessonsController& lessons() const { return static_cast<LessonsController&>(controller()); }
    const std::shared_ptr<WorkSpace>& lesson() const
    {
        return static_cast<LessonsView&>(*view()).loader->workSpace();
    }
    void remove(const runtime::Value& resource);
};

using LessonsFactory = PlayerFactoryFor<LessonsMediator>;

} // namespace engine::lessons
