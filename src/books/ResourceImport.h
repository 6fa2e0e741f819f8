#pragma once

#include "books/BookBuilder.h"
#include "books/ContentText.h"
#include "books/ResourceItem.h"

namespace books {

// Turns items of the package's list into resources: sounds, videos, pictures, exercises, links, archives,
// karaoke texts and parts of pages.
class ResourceImport {
public:
    explicit ResourceImport(BookBuilder& book)
        : _book(book)
    {
    }

    void add(const ResourceItem& item);

private:
    bool isPartOfPage(const ResourceItem& item) const;

    void describePartOfPage(const ResourceItem& item, ResourceRow& row);
    void describeArchive(const ResourceItem& item, ResourceRow& row);
    void describeKaraoke(const ResourceItem& item, ResourceRow& row);
    void describeExercise(const ResourceItem& item, ResourceRow& row);
    void addAsset(ResourceRow& row, const QString& file, const QString& use);

    BookBuilder& _book;
    ContentText _content; // of the row being made
};

} // namespace books
