#pragma once

#include "runtime/values/Value.h"

#include <deque>
#include <optional>
#include <vector>

namespace books {

// The rows of one book on their way into the database, a struct for each table, with its columns' names.
// Dates are UTC date texts (see DBUtil); without one the time of the load is taken. Texts left out are
// empty columns. The read() functions take a row from one of the JSON files.

struct AssetRow {
    static AssetRow read(const runtime::Value& row);

    qint64 id = 0; // 0: the database gives one
    QString filename;
    QString use;
    QString md5;
    QString compression;
    QString created_at;
    QString updated_at;
};

struct ResourceRow {
    static ResourceRow read(const runtime::Value& row); // with its assets

    qint64 id = 0;
    QString resource_code;
    QString title;
    QString description;
    QString content;
    double value = 0;
    qint64 user_id = 1;
    qint64 resource_type_id = 0;
    qint64 learning_type_id = 0;
    QString created_at;
    QString updated_at;
    std::vector<AssetRow> assets{};
    // The row as the user's file holds it, none for rows of the package: what can't be loaded is kept
    // in this form, its assets too, and written back by the next save.
    runtime::Value saved;
};

struct LinkRow {
    // The user's file names resources by their codes: they come as resource_code and target_code, and
    // the import sets the ids of those that this book holds.
    static LinkRow read(const runtime::Value& row);

    qint64 id = 0;
    qint64 user_id = 1;
    QString details;
    qint64 book_id = 1;
    qint64 resource_id = 0;
    qint64 target_id = 0;
    double order = 0;
    QString created_at;
    QString updated_at;
    QString resource_code; // written back by the next save while resource_id is empty
    QString target_code; // the same for target_id
    runtime::Value saved; // as in ResourceRow
};

struct LearningTypeRow {
    static LearningTypeRow read(const runtime::Value& row);

    qint64 id = 0;
    QString name;
    QString learning_type_code;
    std::optional<ResourceRow> resource{}; // carries the icons
    QString created_at;
    QString updated_at;
};

struct ResourceTypeRow {
    static ResourceTypeRow read(const runtime::Value& row);

    qint64 id = 0;
    QString name;
    QString resource_type_code;
    QString created_at;
    QString updated_at;
};

struct BookRows {
    std::vector<LearningTypeRow> learning_types;
    std::vector<ResourceTypeRow> resource_types;
    std::deque<ResourceRow> resources; // these grow by thousands, and a vector would move them each time
    std::deque<LinkRow> links;
    runtime::Value virtualClassesData; // what "v_classes.json" holds, or nothing
};

} // namespace books
