#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/choice/QcmDisplay.h"
#include "engine/exercises/format/ExerciseContent.h"

namespace engine {

// Groups of options to tick: one in each, or several.
class QcmActivity : public ActivityOf<QcmDisplay> {
public:
    explicit QcmActivity(QcmContent content);

    void check() override;
    void showSolutions() override;
    void showAnswers() override;

private:
    struct Group {
        bool multiple;
        std::vector<QcmDisplay*> options;
    };

    static void choose(const Group& group, const QcmDisplay& chosen);
    static void showSolution(QcmDisplay& option);
    bool hasAnswer(const QcmObject& option) const override { return option.selected; }
    void writeAnswer(const QcmObject& option, runtime::Value& record) const override;
    void readAnswer(QcmObject& option, const runtime::Value& record) override;

    std::vector<std::shared_ptr<const Group>> _groups;
};

} // namespace engine
