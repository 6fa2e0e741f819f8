#pragma once

#include "engine/exercises/activity/IActivity.h"
#include "engine/exercises/activity/PlacedText.h"
#include "engine/exercises/format/ExerciseContent.h"

// What makes the parts of an exercise from its file: a line for each kind.
namespace engine::kinds {

std::shared_ptr<IActivity> makeActivity(ActivityContent content);
std::shared_ptr<PlacedText> makeLayout(const runtime::XmlNode& layout, PlacedText::RoomFor roomFor);
std::shared_ptr<PlacedText> makeHtml(const QString& html, PlacedText::RoomFor roomFor);

} // namespace engine::kinds
