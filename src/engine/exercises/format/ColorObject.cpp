/*
 * Looks up a colour by name in a table that is built on the first call and then stays unchanged.
 * The pointers returned lead into that table, so callers don't own them, and they stay valid as
 * long as it does.
 */
#include "engine/exercises/format/ColorObject.h"

#include <QHash>

namespace engine {

const ColorObject* ColorObject::getColorObjectByName(const QString& name)
{
    static const QHash<QString, ColorObject> all = [] {
        QHash<QString, ColorObject> all;
        // Values are 0xRRGGBB with no alpha: "red" is 0xFF0000.
        for (const auto& [name, color] : std::initializer_list<std::pair<const char*, quint32>>{
                 { "aqua", 0x00FFFF }, { "black", 0x000000 }, { "blue", 0x0000FF }, { "fuchsia", 0xFF00FF },
                 { "gray", 0x808080 }, { "green", 0x008000 }, { "lime", 0x00FF00 }, { "maroon", 0x800000 },
                 { "navy", 0x000080 }, { "olive", 0x808000 }, { "purple", 0x800080 }, { "red", 0xFF0000 },
                 { "silver", 0xC0C0C0 }, { "teal", 0x008080 }, { "white", 0xFFFFFF },
                 { "web-yellow", 0xFFFF00 }, { "web-orange", 0xFFA500 }, { "light-blue", 0x00E1FF },
                 { "yellow", 0xFFF200 }, { "orange", 0xFF9900 }, { "light-green", 0x00FF36 },
                 // of the older format
                 { "yem_blue", 0x00E1FF }, { "yem_yellow", 0xFFF200 }, { "yem_orange", 0xFF9900 },
                 { "yem_green", 0x00FF36 } })
            all.insert(name, { name, color });
        return all;
    }();
    // Only the name asked for is lowered, so each key in the table must be in lower case.
    const auto found = all.constFind(name.toLower());
    return found == all.cend() ? nullptr : &*found;
}

} // namespace engine
