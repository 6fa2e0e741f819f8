#pragma once

#include "engine/exercises/format/ExerciseItems.h"

#include <QHash>

namespace engine {

// What is seen of a tile, wherever it lies. Tiles that show nothing are like no other.
QString lookOf(const TileObject& tile);

// Tiles that read and look the same. Nobody can tell them apart, so each stands for the others.
class AlikeTiles {
public:
    void add(const TileObject& tile);
    QStringList like(const QStringList& ids) const; // with the tiles themselves

private:
    QHash<QString, QString> _looks; // by id
    QHash<QString, QStringList> _ids; // by look
};

} // namespace engine
