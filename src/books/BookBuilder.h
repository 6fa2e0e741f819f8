#pragma once

#include "books/BookRows.h"

#include <QHash>

namespace books {

// Gathers the rows of one book: gives them ids in the order in which they come, and finds resources by
// their codes.
class BookBuilder {
public:
    // What other rows ask of a resource that they name by its code.
    struct Named {
        qint64 id = 0;
        qint64 resource_type_id = 0;
        QString label; // of a page
    };

    // The ids of a book begin above those of the learning types' icons.
    BookBuilder(std::vector<LearningTypeRow> learningTypes, std::vector<ResourceTypeRow> resourceTypes);

    // Answers the new resource's id. Its assets come from makeAsset().
    qint64 addResource(ResourceRow row);
    // The same for one that other rows name by its code. A later one takes the place of an earlier one.
    qint64 addNamedResource(ResourceRow row, const QString& label = {});
    AssetRow makeAsset(const QString& filename, const QString& use);
    LinkRow& addLink(qint64 resource, qint64 target, double order = 0);

    const Named* find(const QString& code) const;

    // Rows as the user's files hold them, in the order of their ids. A resource keeps its own, by which maps
    // and lessons name it, unless the book has as many itself. Links are tied to this book by codes.
    void addUserResource(ResourceRow row);
    void addUserLink(LinkRow row);

    qint64 lastResourceId() const { return _lastResource; }
    qint64 lastAssetId() const { return _lastAsset; }
    BookRows take() { return std::move(_rows); }
    void setVirtualClassesData(runtime::Value data) { _rows.virtualClassesData = std::move(data); }

private:
    qint64 idOf(const QString& code) const;

    BookRows _rows;
    QHash<QString, Named> _named;
    qint64 _lastResource = 1;
    qint64 _lastAsset = 1;
    qint64 _lastLink = 1;
};

} // namespace books
