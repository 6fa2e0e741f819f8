#pragma once

#include "engine/exercises/activity/ItemDisplay.h"

namespace engine {

// One task of an exercise: gaps, or choices, or lists. The exercise drives all kinds by this alone.
class IActivity : public runtime::Owner {
public:
    // Its answers are saved under the name. A linked one belongs to another exercise: it is shown, but
    // neither answered, checked nor saved.
    IActivity(QString name, bool linked)
        : _name(std::move(name))
        , _linked(linked)
    {
    }
    const QString& name() const { return _name; }
    bool linked() const { return _linked; }

    virtual void renderContent(runtime::View& container) = 0; // once; items in a text find their place later
    virtual ItemDisplay* display(const QString& itemId) const = 0; // null: not one of its items
    // For those that arrange their items themselves: where the exercise's title and assignment end.
    virtual void arrangeBelow(QPointF corner) { }

    virtual void check() = 0;
    // Whether the user has pressed Check since the answers were reset or restored. Without it solutions and
    // answers are shown without saying what was right.
    void setCheckClicked(bool clicked) { _checkClicked = clicked; }
    virtual void showSolutions() = 0; // after a check
    virtual void showAnswers() = 0; // the user's own again
    virtual void disable() = 0;

    // What is still being typed becomes part of the answer. Comes before every check and every saving.
    virtual void finishInput() { }

    virtual bool isAnswered() const = 0; // in any part, by the user
    virtual bool isBlank() const { return hasItems() && !isAnswered(); } // and waits for an answer
    virtual bool hasItems() const = 0;
    virtual bool hasCorrectableItems() const = 0;
    virtual bool hasSolutions() const = 0;
    virtual bool hasCorrectItems() const = 0; // at the last check, like those below
    virtual bool hasWrongItems() const = 0;
    virtual bool hasProposedItems() const = 0;
    virtual bool hasUncorrectedItems() const = 0;

    // Saved answers are { activity: its name, data: records }. Restoring them changes nothing, and says no,
    // when none of the records is about an item of this activity.
    virtual runtime::Value records() const = 0;
    virtual bool restore(const runtime::Value& records) = 0;
    virtual void reset() = 0; // as if nobody had answered yet

    // Whether it is shown beside the items how a class did, and the views of these items.
    virtual bool showsReport() const { return false; }
    virtual std::vector<ItemDisplay*> itemDisplays() const { return {}; }

protected:
    bool checkClicked() const { return _checkClicked; }

private:
    QString _name;
    bool _linked;
    bool _checkClicked = false;
};

// An activity into which a keypad types.
class TypingTarget {
public:
    virtual ~TypingTarget() = default;
    virtual void insertText(const QString& text) = 0; // where the user typed last
    virtual void cleanFocusedDisplay() = 0; // nowhere, until a field is chosen again
};

} // namespace engine
