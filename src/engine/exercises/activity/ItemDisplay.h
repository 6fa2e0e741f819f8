#pragma once

#include "engine/exercises/activity/ExerciseEvent.h"
#include "engine/exercises/activity/Feedback.h"
#include "runtime/components/Component.h"
#include "runtime/looks/ButtonLook.h"

namespace engine {

// The view of an item. It draws the item's box and lies where the document puts it, or in its place in a
// text. Feedback stays until another one is shown, wherever the view is moved and whatever it shows.
class ItemDisplay : public runtime::Component {
public:
    virtual const ExerciseItem& item() const = 0;
    virtual void refresh() { redraw(); } // the item has changed

    Feedback feedback() const { return _feedback; }
    void showFeedback(Feedback feedback);
    // How a class did is shown, by a badge at the item's left if it has one: a room of 0 if not.
    virtual void showReport(double badgeRoom);
    double badgeRoom() const { return _badgeRoom; }

    // In a text: the room that this view needs; a width or height of 0 is as the text has it.
    virtual QSizeF room() const { return {}; }
    virtual void placeInText(const QRectF& place);
    virtual void setWords(const QRectF& words) { } // in a text: those that stand for it, in its own units
    virtual void placeByStyle();

    // Whether the user may answer it. Some can be scrolled and moved all the same.
    virtual bool isAnswerable() const { return isEnabled(); }
    virtual void setAnswerable(bool isAnswerable)
    {
        setEnabled(isAnswerable);
        setPressable(isAnswerable, isAnswerable); // a finger on a locked one scrolls the exercise
    }
    // To be called whenever the user has answered otherwise, so that it is saved.
    void tellAnswerChanged() { dispatch(ExerciseEvent(ExerciseEvent::ANSWER_CHANGED, nullptr, true)); }

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void draw(QPainter& painter) override { drawBox(painter); }
    void drawBox(QPainter& painter) const { drawBox(painter, box(), item().styleOptions.borderRadius); }
    void drawBox(QPainter& painter, const QRectF& area, const runtime::Corners& corners) const;
    QColor boxColor() const; // the item's own or that of the feedback, as opaque as it is drawn

private:
    Feedback _feedback = Feedback::None;
    double _badgeRoom = 0;
};

// The view of an item of one kind, which it keeps.
template <std::derived_from<ExerciseItem> Item>
class DisplayOf : public ItemDisplay {
public:
    explicit DisplayOf(Item item)
        : _item(std::move(item))
    {
    }
    const Item& item() const override { return _item; }
    Item& item() { return _item; } // refresh() shows what was changed

private:
    Item _item;
};

} // namespace engine
