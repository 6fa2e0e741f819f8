#pragma once

#include "engine/board/tools/ToolsBar.h"
#include "engine/lessons/ControlPanel.h"
#include "engine/lessons/SlideDesk.h"
#include "runtime/components/MoveHandle.h"

namespace engine::lessons {

// An open lesson: one of its slides, and the strip with all of them below it. While it is played, the user
// draws on a board that stays while the slides change.
//
// What it asks of the host and tells it are EditorEvents that climb.
class WorkSpace : public runtime::View {
public:
    static inline const runtime::EventType InViewChange = "inViewChange"; // another slide or mode

    explicit WorkSpace(CourseData course);
    void start(); // on the stage: opens the first slide, or makes one

    const CourseData& getData() const { return _course; }
    const SlideData* slide() const; // in view; none while the first one can't be made
    bool isSlideReadable() const { return slide() && _desk->isReadable(); }
    QSizeF slideSize() const { return _drawContainer->size(); }
    bool isPlayed() const { return _displayMode == editors::displayMode::View; }
    void setDisplayMode(const QString& mode);
    void rename(const QString& title);
    void renameSlide(const QString& title);

    void setReturnData(const runtime::Value& answer);
    void setConfigData(const runtime::Value& config);
    void setResourcesList(const runtime::Value& links);

    void finishWriting(); // what is being typed is in the lesson
    void storeSlides(); // those that have changed
    bool isStored() const; // all that the host has to keep

protected:
    void layOut(QSizeF size) override;

private:
    SlideData* record() { return _course.getSlideDataById(_desk->slideId()); } // of the slide in view

    void makeStrips();
    void makeBoard();
    void showTools(bool areShown);
    std::shared_ptr<runtime::Button> playButton(
        const char* name, const char* look, const char* help, int way);

    void doNewSlide(const QString& type);
    void slideAdded(const QString& id);
    void doOpenSlide(const QString& id);
    void doChangeSlidePosition(const QString& id, int position);
    void askToDeleteSlide(const QString& id);
    void doDeleteSlide(const QString& id);

    void leaveSlide();
    void show(const SlideData& slide);
    void showInView(); // the strips and the board for the slide that is open
    void readAhead();
    void keepSlide(); // in the lesson
    void changed();
    void drawn();
    void tell(const QString& command, const SlideData& slide);

    CourseData _course;
    QString _displayMode = editors::displayMode::Author;
    SlideData _new; // asked for, and not there yet

    std::shared_ptr<runtime::View> _drawContainer = make<runtime::View>();
    std::shared_ptr<SlideDesk> _desk = _drawContainer->make<SlideDesk>();
    std::shared_ptr<SlideDesk> _nextDesk
        = _drawContainer->make<SlideDesk>(); // unseen: the next slide to play

    std::shared_ptr<runtime::View> _panels = make<runtime::View>(); // in units that grow on dense screens
    std::shared_ptr<ControlPanel> _controlPanel;
    std::shared_ptr<runtime::View> _player; // all that is there while the lesson is played
    std::shared_ptr<PlayControlPanel> _playControlPanel;
    std::shared_ptr<runtime::Button> _playLeftBtn, _playRightBtn;

    std::shared_ptr<AnnotationsBoard> _annotationsBoard
        = std::make_shared<AnnotationsBoard>(); // the player's
    std::shared_ptr<ToolsBar> _toolsBar = _panels->make<ToolsBar>();
    runtime::MoveHandle _toolsHandle{ *_toolsBar }; // away from what is drawn on
    std::shared_ptr<runtime::ToggleButton> _previewDrawingToolsTb;
};

} // namespace engine::lessons
