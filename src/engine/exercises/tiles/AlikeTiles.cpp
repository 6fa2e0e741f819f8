/*
 * Groups tiles by what is seen of them: lookOf() turns a tile into a string, add() files its id
 * under that string, and like() widens a list of ids to the whole groups.
 */
#include "engine/exercises/tiles/AlikeTiles.h"

#include "runtime/text/RichText.h"

#include <QSet>

namespace engine {

QString lookOf(const TileObject& tile)
{
    const auto text = runtime::RichText::fromMarkup(tile.text).text();
    if (text.trimmed().isEmpty() && tile.image.isEmpty())
        return tile.id;
    const auto& style = tile.styleOptions;
    QStringList look{ tile.text.simplified(), tile.image, style.fontStyle, style.fontWeight };
    for (const auto color : { style.fontColor, style.borderColor, style.backgroundColor })
        look << QString::number(color);
    return look.join('\n');
}

void AlikeTiles::add(const TileObject& tile)
{
    const auto look = lookOf(tile);
    _looks.insert(tile.id, look);
    _ids[look] << tile.id;
}

QStringList AlikeTiles::like(const QStringList& ids) const
{
    QStringList all;
    QSet<QString> looks;
    for (const auto& id : ids) {
        const auto look = _looks.find(id);
        // Ids that were never added drop out, and two alike ids bring their group only once.
        if (look != _looks.end() && !looks.contains(*look)) {
            looks << *look;
            all << _ids[*look];
        }
    }
    return all;
}

} // namespace engine
