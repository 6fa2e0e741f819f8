#pragma once

#include "engine/exercises/activity/ActivityOf.h"
#include "engine/exercises/drag/TargetDisplay.h"
#include "engine/exercises/format/ExerciseContent.h"
#include "engine/exercises/tiles/AlikeTiles.h"

namespace engine {

// Tiles to be dragged where they belong. Some can be used again and again: a copy is dragged then.
class DragActivity : public DisplaysOf<HomeDisplay> {
public:
    explicit DragActivity(DragContent content);

    void renderContent(runtime::View& container) override;

    void check() override;
    void showSolutions() override;
    void showAnswers() override;
    void disable() override; // the tiles
    bool hasSolutions() const override;
    bool showsReport() const override { return true; }
    std::vector<ItemDisplay*> itemDisplays() const override { return { _tiles.begin(), _tiles.end() }; }

    bool isAnswered() const override;
    runtime::Value records() const override;
    bool restore(const runtime::Value& records) override;
    void reset() override;

private:
    void addTarget(DragObject target);
    void addTile(DragObject tile);
    void makeRoomInTexts();

    void listenTo(DragDisplay& tile);
    DragDisplay* tileFor(const QString& id); // itself, or a new copy; null: there is none
    DragDisplay& copyOf(const DragDisplay& tile);
    void drop(DragDisplay& tile, bool isLifted);
    void move(DragDisplay& tile, TargetDisplay* target); // as the user wants it
    void put(DragDisplay& tile, TargetDisplay* target); // null: home, where a copy goes away
    void putAllHome();

    QSet<const DragDisplay*> rightTiles(TargetDisplay& target) const;
    using Solutions = QHash<const TargetDisplay*, QStringList>;
    Solutions solutions() const;
    void showTargetSolutions(TargetDisplay& target, QStringList missing);

    std::vector<TargetDisplay*> _targets;
    std::vector<DragDisplay*> _tiles; // those of the document, then copies
    AlikeTiles _alike;
    QHash<const TargetDisplay*, QStringList> _userDictionary; // the tiles that the user has put on each
    std::shared_ptr<TilePaper> _paper;
};

} // namespace engine
