#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/format/ExerciseContent.h"
#include "engine/exercises/match/MatchLinkObject.h"
#include "engine/exercises/tiles/AlikeTiles.h"
#include "engine/exercises/tiles/TilePaper.h"

namespace engine {

// Tiles that belong together are linked: a finger draws a line from one to the other.
class MatchActivity : public DisplaysOf<MatchDisplay> {
public:
    explicit MatchActivity(MatchContent content);

    void renderContent(runtime::View& container) override;
    void arrangeBelow(QPointF corner) override; // in two columns

    void check() override;
    void showSolutions() override;
    void showAnswers() override;

    bool hasSolutions() const override { return true; }
    bool showsReport() const override { return true; }
    bool hasCorrectItems() const override { return hasLink(Feedback::Correct); }
    bool hasWrongItems() const override { return hasLink(Feedback::Wrong); }

    bool isAnswered() const override { return !_links.empty(); }
    runtime::Value records() const override;
    bool restore(const runtime::Value& records) override;
    void reset() override;

private:
    using Link = std::shared_ptr<MatchLinkObject>;

    void link(MatchDisplay& pressed);
    MatchDisplay* tileBeneathFinger(const MatchDisplay& pressed) const;
    bool makesRoom(const MatchDisplay& found, const MatchDisplay& pressed);
    void addLink(MatchDisplay& match1, MatchDisplay& match2, Feedback status);
    void erase(const MatchLinkObject& link);
    void hideSolutions();
    bool isSolution(const MatchLinkObject& link) const;
    using Pair = std::pair<QString, QString>;
    Pair meaningOf(const QString& id1, const QString& id2) const;
    bool hasLink(Feedback status) const;

    TilePaper::Places places() const;
    void followTiles();

    bool _singleMatching;
    std::vector<Pair> _solutions;
    std::vector<Link> _links; // of the user, in the order in which they were made
    std::vector<Link> _solutionLines; // while they are seen
    std::shared_ptr<TilePaper> _paper;
    std::optional<QPointF> _columns; // none: each tile lies where the document puts it
};

} // namespace engine
