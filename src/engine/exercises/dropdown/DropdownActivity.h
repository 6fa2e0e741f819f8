/*
 * Ties gaps with lists to the common activity: the public overrides go through all displays, the
 * private methods handle one gap.
 */
#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/dropdown/DropdownDisplay.h"
#include "engine/exercises/format/ExerciseContent.h"

namespace engine {

// Gaps that are filled from lists.
class DropdownActivity : public ActivityOf<DropdownDisplay> {
public:
    explicit DropdownActivity(DropdownContent content);

    void check() override;
    void showSolutions() override;
    void showAnswers() override;

private:
    // Needs a userSelection, which it reads without testing.
    static void judge(DropdownDisplay& display);
    // A solution on show doesn't count as an answer.
    bool hasAnswer(const GenericObject& gap) const override { return gap.userSelection.has_value(); }
    void writeAnswer(const GenericObject& gap, runtime::Value& record) const override;
    void readAnswer(GenericObject& gap, const runtime::Value& record) override;
};

} // namespace engine
