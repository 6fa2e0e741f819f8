#pragma once

#include "engine/editors/EditorTest.h"
#include "engine/lessons/LessonsMediator.h"
#include "engine/slides/SlidePrj.h"

namespace engine::lessons {

// The lesson editor over the sample book.
class LessonTest : public editors::EditorTest<LessonsFactory> {
protected:
    CoursePrj& editor() { return *window<LessonsView>().loader; }
    WorkSpace& lesson() { return *editor().workSpace(); }
    slides::WorkSpace& slide() { return dynamic_cast<slides::WorkSpace&>(paper()); } // in view
    void answer(const char* button) // of a question, or of a menu
    {
        ASSERT_TRUE(QTest::qWaitFor([&] { return stage->find(button); })) << button;
        stage->click(*stage->find(button));
        stage->update();
    }
    void newLesson()
    {
        openEditor();
        press("newMapBtn");
        stage->update();
    }
    void addSlide(const char* button = "newSimpleSlideBtn")
    {
        press("newSlideBtn");
        answer(button);
    }
};

} // namespace engine::lessons
