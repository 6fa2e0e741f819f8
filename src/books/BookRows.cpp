/*
 * Turns JSON rows into the structs that BookBuilder and BookLoad work with. Numbers, ids and dates
 * pass through three helpers that replace what can't be used by 0 or an empty text, so a bad field
 * doesn't cost the row. Resources and links also keep their JSON, from which BookLoad saves what
 * it can't write.
 */
#include "books/BookRows.h"

#include "books/DBUtil.h"

#include <cmath>

namespace books {

using runtime::Value;

namespace {

double numberOf(const Value& value)
{
    // Infinity and NaN become 0. idOf() relies on this, since turning them into an integer is
    // undefined in C++.
    const double number = value.toNumber();
    return std::isfinite(number) ? number : 0;
}

qint64 idOf(const Value& value)
{
    const double number = numberOf(value);
    constexpr double mostIds = 9007199254740992; // 2 to the power of 53, what a number holds exactly
    // Beyond this limit neighbouring whole numbers can't be told apart, so 9007199254740991 is
    // still an id and 9007199254740992 gives 0. A fraction is cut off: 12.7 gives 12.
    return std::abs(number) < mostIds ? qint64(number) : 0;
}

// Without a date in it, the text is none. As a rule it is one and nothing else.
QString dateOf(const Value& value)
{
    constexpr auto length = std::string_view("2013-02-13T09:29:49Z").size();
    const auto text = value.toText();
    const auto date = DBUtil::parseUTCDate(text);
    if (!date.isValid())
        return {};
    // A text of exactly 20 characters in which a date was found is kept as it is. Any other length
    // means that something else stands around the date or that it is written differently, so it is
    // written anew in the usual form.
    return text.size() == length ? text : DBUtil::stringifyUTCDate(date);
}

} // namespace

AssetRow AssetRow::read(const Value& row)
{
    return {
        .id = idOf(row["id"]),
        .filename = row["filename"].toText(),
        .use = row["use"].toText(),
        .md5 = row["md5"].toText(),
        .compression = row["compression"].toText(),
        .created_at = dateOf(row["created_at"]),
        .updated_at = dateOf(row["updated_at"]),
    };
}

ResourceRow ResourceRow::read(const Value& row)
{
    // The user's id comes from a nested user object if that has one, otherwise from the plain
    // column.
    ResourceRow resource{
        .id = idOf(row["id"]),
        .resource_code = row["resource_code"].toText(),
        .title = row["title"].toText(),
        .description = row["description"].toText(),
        .content = row["content"].toText(),
        .value = numberOf(row["value"]),
        .user_id = idOf(row["user"].has("id") ? row["user"]["id"] : row["user_id"]),
        .resource_type_id = idOf(row["resource_type_id"]),
        .learning_type_id = idOf(row["learning_type_id"]),
        .created_at = dateOf(row["created_at"]),
        .updated_at = dateOf(row["updated_at"]),
        .saved = row,
    };
    // One row for each item, in the same order: BookLoad finds an asset's JSON by its index.
    for (const auto& asset : row["assets"].items())
        resource.assets.push_back(AssetRow::read(asset));
    return resource;
}

// In this JSON the two id columns hold codes, so they are read as texts into the code fields. The
// numeric ends stay 0 until BookBuilder::addUserLink() looks the codes up.
LinkRow LinkRow::read(const Value& row)
{
    return {
        .id = idOf(row["id"]),
        .user_id = idOf(row["user_id"]),
        .details = row["details"].toText(),
        .book_id = idOf(row["book_id"]),
        .order = numberOf(row["order"]),
        .created_at = dateOf(row["created_at"]),
        .updated_at = dateOf(row["updated_at"]),
        .resource_code = row["resource_id"].toText(),
        .target_code = row["target_id"].toText(),
        .saved = row,
    };
}

LearningTypeRow LearningTypeRow::read(const Value& row)
{
    LearningTypeRow type{
        .id = idOf(row["id"]),
        .name = row["name"].toText(),
        .learning_type_code = row["learning_type_code"].toText(),
        .created_at = dateOf(row["created_at"]),
        .updated_at = dateOf(row["updated_at"]),
    };
    // Without an object the type has no resource, and both the builder and the load pass over it.
    if (row["resource"].isObject()) {
        type.resource = ResourceRow::read(row["resource"]);
        // Otherwise an icon that can't be loaded would be kept and saved among the user's own
        // rows.
        type.resource->saved = {}; // no row of the user
    }
    return type;
}

ResourceTypeRow ResourceTypeRow::read(const Value& row)
{
    return {
        .id = idOf(row["id"]),
        .name = row["name"].toText(),
        .resource_type_code = row["resource_type_code"].toText(),
        .created_at = dateOf(row["created_at"]),
        .updated_at = dateOf(row["updated_at"]),
    };
}

} // namespace books
