#pragma once

#include "engine/exercises/format/ExerciseItems.h"
#include "runtime/values/Value.h"

#include <QColor>

namespace engine {

// How an answer is shown once it has been judged. None: in the item's own colours.
enum class Feedback { None, Correct, Wrong, Solution, Proposed };

QColor feedbackColor(Feedback feedback);

// What the last check has made of an item's answer.
Feedback statusOf(const ExerciseItem& item);
void setStatus(ExerciseItem& item, Feedback status);

// Saved answers tell it as { id, correct, wrong }.
runtime::Value recordOf(const ExerciseItem& item);
void readStatus(ExerciseItem& item, const runtime::Value& record);

// Those of some kinds have a name for it. Other names mean that it wasn't judged.
QString statusName(Feedback status);
Feedback statusNamed(const QString& name);

} // namespace engine
