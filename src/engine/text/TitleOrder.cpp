/*
 * Sorts rows by a title field with French collation. The sort is stable, so rows whose titles
 * compare equal keep their earlier order.
 */
#include "engine/text/TitleOrder.h"

#include <QCollator>

#include <algorithm>

namespace engine {

void sortByTitle(std::vector<runtime::Value>& rows, const char* key)
{
    QCollator order(QLocale::French);
    order.setCaseSensitivity(Qt::CaseInsensitive);
    order.setNumericMode(true);
    std::stable_sort(rows.begin(), rows.end(), [&](const auto& first, const auto& second) {
        return order.compare(first[key].toText(), second[key].toText()) < 0;
    });
}

} // namespace engine
