#include "LessonTest.h"

namespace engine::lessons {
namespace {

using namespace runtime;

TEST_F(LessonTest, Scratch)
{
    stage->setStageSize({ 1024, 768 });
    newLesson();
    dropResource("volcan-image", at(100, 100));
    dropResource("film-tsunami", at(500, 100));
    dropResource("zoom-foyer", at(300, 350));
    QTest::qWait(1500);
    stage->update();
    stage->snapshot().save("/tmp/lessons/1.png");
    press("newSlideBtn");
    stage->snapshot().save("/tmp/lessons/2.png");
    answer("newMapSlideBtn");
    stage->snapshot().save("/tmp/lessons/3.png");
    press("previewBtn");
    press("playLeftBtn");
    press("previewDrawingToolsTb");
    QTest::qWait(500);
    stage->snapshot().save("/tmp/lessons/4.png");
    press("showPreviewBtn");
    stage->snapshot().save("/tmp/lessons/5.png");
    press("previewBtn");
    press("closeButton");
    stage->snapshot().save("/tmp/lessons/6.png");
}

} // namespace
} // namespace engine::lessons
