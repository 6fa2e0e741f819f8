#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/format/ExerciseContent.h"
#include "engine/exercises/order/OrderDisplay.h"
#include "engine/exercises/tiles/TilePaper.h"

namespace engine {

// Tiles to be put in order: one that is dragged onto another of its group takes that one's place. All groups
// together are one sequence, in which places are counted.
class OrderActivity : public DisplaysOf<OrderDisplay> {
public:
    explicit OrderActivity(OrderContent content);

    void renderContent(runtime::View& container) override;
    void arrangeBelow(QPointF corner) override;

    void check() override;
    void showSolutions() override;
    void showAnswers() override;
    bool hasSolutions() const override { return true; }
    bool showsReport() const override { return true; }

    bool isAnswered() const override { return _own != startOrder(); }
    bool isBlank() const override;
    runtime::Value records() const override;
    bool restore(const runtime::Value& records) override;
    void reset() override;

private:
    using Sequence = std::vector<OrderDisplay*>;

    Sequence startOrder() const;
    void drop(OrderDisplay& tile);
    void show(Sequence sequence);
    void showOwn(Sequence sequence);
    TilePaper::Places places() const;

    std::vector<GroupOrderObject> _groupOrders;
    std::vector<std::shared_ptr<runtime::RichLabel>> _labels; // one a group
    std::shared_ptr<TilePaper> _paper;
    double _top = 0; // where the exercise's text ends; 0: groups stand where the document puts them

    Sequence _own; // as the user has put them
    Sequence _shown; // the same, or the right one
};

} // namespace engine
