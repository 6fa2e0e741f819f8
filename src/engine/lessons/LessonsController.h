#pragma once

#include "engine/editors/EditorController.h"

namespace engine::lessons {

// Finds and keeps lessons and their slides. A lesson is linked to the book, a slide to its lesson. Every
// answer carries the command that it is for.
class LessonsController : public editors::EditorController {
public:
    void getList() override;
    void getLessonData(const runtime::Value& id);
    void saveLessonData(const runtime::Value& lesson); // { courseId, title, data }; without an id: a new one
    void copyMap(const runtime::Value& lesson); // { id }
    void getSlide(const runtime::Value& slide);
    void saveSlide(const runtime::Value& slide, const runtime::Value& lessonId);

    void setRequestResponce(ITabroRequest& request) override;

protected:
    void load() override { getLessonData(data()["resource_id"]); }
};

} // namespace engine::lessons
