#pragma once

#include "engine/exercises/format/Reading.h"

namespace engine {

// What a teacher or a pupil may do in an exercise, and what they are told. An empty message isn't shown.
struct ExerciseSettings {
    bool enableCheckButton = true;
    bool enableSolutionsButton = true;
    bool showCheckAndSolutionButtons = false; // side by side
    // False: then the solutions wait until all attempts are used up.
    bool enableSolutionWithCheckButtonWhenLimitedAttemps = true;
    int attempts = 0; // how often answers may be checked; 0: without end

    // After a check. "$" stands for the attempts that are left; those "WithSolutions" while these are
    // offered.
    QString attemptsMessage;
    QString singleAttemptMessage;
    QString noMoreAttemptsMessage;
    QString unlimitedAttemptsMessage;
    QString attemptsMessageWithSolutions;
    QString singleAttemptMessageWithSolutions;
    QString noMoreAttemptsMessageWithSolutions;
    QString unlimitedAttemptsMessageWithSolutions;

    QString solutionsMessage;
    QString uncorrectableItemsMessage;
    QString freeAnswerMessage;
};

// The settings that stand directly in an element, over others.
ExerciseSettings getExerciseSettings(const reading::Xml& element, ExerciseSettings settings);

struct RoleSettings {
    ExerciseSettings teacher;
    ExerciseSettings student{ .attempts = 3 };
};

} // namespace engine
