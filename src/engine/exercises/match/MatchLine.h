#pragma once

#include "engine/exercises/activity/ItemDisplay.h"

#include <QLineF>

namespace engine {

// A straight line in the colour of what became of it.
class MatchLine : public runtime::View {
public:
    explicit MatchLine(Feedback status);

    Feedback status() const { return _status; }
    void setStatus(Feedback status);
    void setLine(const QLineF& line); // in its parent's units

protected:
    void draw(QPainter& painter) override;
    const QLineF& line() const { return _line; }

private:
    QLineF _line; // in this view
    Feedback _status;
};

} // namespace engine
