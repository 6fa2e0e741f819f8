#pragma once

#include "engine/lessons/SlideController.h"
#include "runtime/components/HeldFinger.h"
#include "runtime/popups/Callout.h"

namespace engine::lessons {

// The strip below a lesson that is written. A tap opens a slide; the open one can be dragged to another
// place, or deleted. On all others a finger scrolls the strip.
class ControlPanel : public runtime::View {
public:
    ControlPanel();
    void setData(const CourseData& course, const QString& selectedId);

private:
    void addChoice(const char* name, const char* look, const char* help, const QString& type);
    void drag(SlideController& slide, runtime::PointerEvent& press);

    std::shared_ptr<runtime::Callout> _newOptionsContainer
        = std::make_shared<runtime::Callout>(runtime::Callout::Side::Start, runtime::Callout::Side::Before);
    std::shared_ptr<SlideStrip> _slidesCont;
    std::unique_ptr<runtime::HeldFinger> _finger; // while it drags the open slide
};

// The strip below a lesson that is played. It shows the slides only while the user wishes to see them.
class PlayControlPanel : public runtime::View {
public:
    static inline const runtime::EventType Open = "open"; // by the user

    PlayControlPanel();
    void setData(const CourseData& course, const QString& selectedId);
    void collapse();

private:
    std::shared_ptr<runtime::ToggleButton> _showPreviewBtn;
    std::shared_ptr<SlideStrip> _slidesCont;
};

} // namespace engine::lessons
