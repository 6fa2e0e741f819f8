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
    const QLineF& line() const { return _line; } // in its parent's units, which are its own, too
    void setLine(const QLineF& line);

protected:
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override;

private:
    QLineF _line;
    Feedback _status;
};

} // namespace engine
