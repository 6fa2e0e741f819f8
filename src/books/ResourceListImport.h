#pragma once

#include "books/BookBuilder.h"

namespace books {

// Turns "XML/res.xml" into one resource an item: sounds, videos, pictures, exercises, links, archives,
// karaoke texts and parts of pages.
class ResourceListImport {
public:
    // The catalogue's list of files for teachers: their names, each between two commas.
    ResourceListImport(BookBuilder& book, QString teacherFiles)
        : _book(book)
        , _teacherFiles(std::move(teacherFiles))
    {
    }

    // Nothing is added to the book unless the whole file is sound.
    bool run(const QByteArray& xml);

    // The codes of the resources for teachers, with their files.
    const runtime::Value& teacherResources() const { return _teacherResources; }

private:
    struct Item; // as the file describes it
    struct Draft; // the row being made

    void add(const Item& item);
    bool isPartOfPage(const Item& item) const;
    void fillPartOfPage(Draft& draft, const Item& item) const;
    void fillArchive(Draft& draft, const Item& item);
    void fillKaraoke(Draft& draft, const Item& item);
    void fillExercise(Draft& draft, const Item& item);
    void addAsset(Draft& draft, const QString& file, const QString& use);

    BookBuilder& _book;
    QString _teacherFiles;
    runtime::Value _teacherResources = runtime::Value::object();
};

} // namespace books
