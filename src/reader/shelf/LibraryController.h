#pragma once

#include "reader/shelf/BooksLibrary.h"

namespace reader {

// Reads the shelf from the resource database, and says which book the user opens.
//
// A shelf item is an object: resource_id, and book { title, id, authors, title_long, cover }.
class LibraryController : public runtime::EventDispatcher {
public:
    inline static const runtime::EventType OPEN_BOOK_REQUEST = "openBookRequest";

    LibraryController() { readShelf(); }

    const std::shared_ptr<BooksLibrary>& view() const { return _view; }
    void setView(const std::shared_ptr<BooksLibrary>& view); // reads the shelf again

    const runtime::Value& booksList() const { return _booksList; }
    void setBooksList(const runtime::Value& items);
    const runtime::Value& selectedBook() const { return _selectedBook; } // undefined: none yet

    void dispose();

private:
    void readShelf();
    void onOpenBook(runtime::Event& request);

    std::shared_ptr<BooksLibrary> _view;
    runtime::Value _booksList;
    runtime::Value _selectedBook;
};

} // namespace reader
