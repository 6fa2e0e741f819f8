/*
 * Sorts rows by title as a reader expects: 4 comes before 12, case does not count, and "Études"
 * stands with E, ahead of "Vidéos".
 */
#include "engine/text/TitleOrder.h"

#include <gtest/gtest.h>

using runtime::Value;

TEST(TitleOrder, isThatOfAReader)
{
    std::vector<Value> rows;
    for (const auto* title : { "Vidéos", "Études", "12 - 13", "abe", "4 - 5", "Abd", "abc" })
        rows.push_back(Value::object({ { "title", title } }));
    engine::sortByTitle(rows);
    QStringList titles;
    for (const auto& row : rows)
        titles << row["title"].toText();
    EXPECT_EQ(titles, QStringList({ "4 - 5", "12 - 13", "abc", "Abd", "abe", "Études", "Vidéos" }));
}
