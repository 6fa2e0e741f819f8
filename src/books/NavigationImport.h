#pragma once

#include "books/BookBuilder.h"

namespace books {

// Where a package keeps the pictures of its pages; "XML/lim.xml" says it.
struct PageFolders {
    QString pages; // "zarn:/" and the folder
    QString previews; // a folder inside it

    QString page(const QString& file) const { return pages + '/' + file; }
    QString preview(const QString& file) const { return pages + '/' + previews + '/' + file; }
};

// Turns "XML/nav.xml" into the book with its sections, pages and settings.
class NavigationImport {
public:
    // The user's work names the book by its code, which has to stay when an update changes the title.
    // Without one it is made of the title.
    NavigationImport(BookBuilder& book, PageFolders folders, QString bookCode = {})
        : _book(book)
        , _folders(std::move(folders))
        , _bookCode(std::move(bookCode))
    {
    }

    // Nothing is added to the book unless the whole file is sound.
    bool run(const QByteArray& xml);

    bool isPrintable() const { return _printable; }
    const QString& bookCode() const { return _bookCode; }

private:
    struct Entry; // a book, section or page as the file describes it

    void addBook(const Entry& root);
    qint64 addSection(const Entry& section, qint64 parent);
    qint64 addPage(const Entry& page, qint64 parent);
    void addSettings(const QString& name, const QString& file, const QString& use);

    BookBuilder& _book;
    PageFolders _folders;
    QString _bookCode;
    bool _printable = true;
    qint64 _bookId = 0;
    qint64 _pendingVolume = 0; // its link to the next page is still to come
    int _pageOrder = 0;
};

} // namespace books
