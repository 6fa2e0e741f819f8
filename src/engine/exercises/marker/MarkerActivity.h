#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/format/ExerciseContent.h"
#include "engine/exercises/marker/ColorBar.h"
#include "engine/exercises/marker/MarkerDisplay.h"
#include "engine/exercises/tiles/TilePaper.h"
#include "runtime/components/HeldFinger.h"

namespace engine {

// A text in which words are marked: a finger that goes over them gives them the chosen colour. A stroke stays
// in its paragraph. One that goes over the end of an earlier one takes its place.
class MarkerActivity : public DisplaysOf<MarkerDisplay> {
public:
    explicit MarkerActivity(MarkerContent content);

    void renderContent(runtime::View& container) override;
    void arrangeBelow(QPointF corner) override;

    void check() override;
    void showSolutions() override;
    void showAnswers() override;
    void disable() override { _isLocked = true; } // the text is scrolled by a finger on it, then
    bool hasSolutions() const override { return true; }
    bool showsReport() const override { return true; }

    bool isAnswered() const override;
    runtime::Value records() const override;
    bool restore(const runtime::Value& records) override;
    void reset() override;

private:
    // Of the words, by their place in the text.
    struct Range {
        int from = 0;
        int to = 0;

        int first() const { return std::min(from, to); }
        int last() const { return std::max(from, to); }
        bool contains(int place) const { return first() <= place && place <= last(); }
    };

    MarkerObject& word(int place) { return displays()[std::size_t(place)]->item(); }
    int wordAt(QPointF stagePoint) const; // its place; -1: there is none
    QPointF startOfText() const;
    GroupOrderObject beginParagraph(std::size_t index, const GroupOrderObject& before) const;
    TilePaper::Places places() const;

    void beginStroke(runtime::PointerEvent& press);
    void strokeTo(QPointF stagePoint);
    void endStroke();
    void wipe(int place, int step);
    void showMarks(bool isJudged);

    std::vector<MarkerGroup> _groupOrders;
    double _layoutItemSpacing;
    std::optional<QPointF> _barPlace; // none: above the text
    bool _hasBar;
    std::shared_ptr<ColorBar> _bar;
    std::shared_ptr<TilePaper> _paper;
    std::optional<QPointF> _corner; // where the text begins; none: where the document puts it

    std::unique_ptr<runtime::HeldFinger> _finger; // while it marks
    Range _range;
    int _strokes = 0; // so far; each word knows that which went over it last
    bool _isLocked = false;
};

} // namespace engine
