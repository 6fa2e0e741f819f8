#pragma once

#include "books/BookBuilder.h"
#include "books/ContentText.h"
#include "books/ResourceItem.h"

namespace books {

// Turns items of the package's list into resources: sounds, videos, pictures, exercises, links, archives,
// karaoke texts and parts of pages.
class ResourceImport {
public:
    // The catalogue's list of files for teachers: their names, each between two commas.
    ResourceImport(BookBuilder& book, QString teacherFiles)
        : _book(book)
        , _teacherFiles(std::move(teacherFiles))
    {
    }

    void add(const ResourceItem& item);

    // The codes of the resources for teachers, with their files.
    const runtime::Value& teacherResources() const { return _teacherResources; }

private:
    bool isPartOfPage(const ResourceItem& item) const;

    void describePartOfPage(const ResourceItem& item, ResourceRow& row);
    void describeArchive(const ResourceItem& item, ResourceRow& row);
    void describeKaraoke(const ResourceItem& item, ResourceRow& row);
    void describeExercise(const ResourceItem& item, ResourceRow& row);
    void addAsset(ResourceRow& row, const QString& file, const QString& use);

    BookBuilder& _book;
    QString _teacherFiles;
    ContentText _content; // of the row being made
    runtime::Value _teacherResources = runtime::Value::object();
};

} // namespace books
