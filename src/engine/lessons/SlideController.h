#pragma once

#include "engine/lessons/CourseData.h"
#include "runtime/components/Button.h"
#include "runtime/components/Scroller.h"

namespace engine::lessons {

// The thumbnail of a slide: its place in the lesson, and the sign of its type.
class SlideController : public runtime::View {
public:
    SlideController(const SlideData& slide, bool isSelected, QSizeF size);

    const QString& slideId() const { return _id; }
    int position() const { return _position; }
    bool isSelected() const { return _isSelected; }
    void showPosition();
    std::shared_ptr<runtime::Button> addDeleteButton();

    bool hits(QPointF point) const override; // above and below it, too, where it is low

protected:
    void draw(QPainter& painter) override;

private:
    const QString _id;
    const int _position;
    const bool _isSelected;
};

// The thumbnails of a lesson side by side, in a window that scrolls. A finger may hold one of them.
class SlideStrip : public runtime::Scroller {
public:
    SlideStrip();
    void setSlides(const std::vector<std::shared_ptr<SlideController>>& slides);
    const std::vector<std::shared_ptr<SlideController>>& slides() const;

    // A finger holds it there, at the point where it has grabbed it, and the others make room. Answers the
    // position that it has now.
    int hold(SlideController& slide, QPointF stagePoint, QPointF grabbed);
    void letGo();

private:
    class Row;
    std::shared_ptr<Row> _row;
};

} // namespace engine::lessons
