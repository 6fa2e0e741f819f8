#pragma once

#include "engine/exercises/match/MatchDisplay.h"

namespace engine {

// A link of two tiles, or a solution. It joins the points of their sides that are nearest to each other. A
// tap takes it away, unless it was found right.
class MatchLinkObject : public MatchLine {
public:
    static inline const runtime::EventType Erased = "linkErased";

    MatchLinkObject(MatchDisplay& match1, MatchDisplay& match2, Feedback status);

    MatchDisplay& match1() const { return _match1; }
    MatchDisplay& match2() const { return _match2; }
    bool joins(const MatchDisplay& tile) const { return &_match1 == &tile || &_match2 == &tile; }
    bool canBeErased() const { return status() == Feedback::None || status() == Feedback::Wrong; }

    void reDrawMatch(); // the tiles were moved
    void setStatus(Feedback status);
    bool hits(QPointF point) const override;

private:
    MatchDisplay& _match1;
    MatchDisplay& _match2;
};

} // namespace engine
