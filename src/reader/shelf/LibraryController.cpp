#include "reader/shelf/LibraryController.h"

#include "books/Database.h"
#include "books/PathUtil.h"
#include "books/ResourceType.h"
#include "runtime/values/Json.h"

using namespace runtime;

namespace reader {

LibraryController::LibraryController()
{
    readShelf();
}

void LibraryController::setView(std::shared_ptr<BooksLibrary> view)
{
    if (view != _view) {
        _view = std::move(view);
        _view->listen(OPEN_BOOK_REQUEST, this, &LibraryController::onOpenBook);
    }
    readShelf();
}

void LibraryController::setBooksList(Value items)
{
    _booksList = std::move(items);
    if (_view)
        _view->setBooksList(_booksList);
}

void LibraryController::readShelf()
{
    auto items = Value::list();
    books::Database database;
    database.open(books::PathUtil::getInstance().localStore() + "/db");
    const auto found = database.query("SELECT * FROM resources WHERE resource_type_id = 12");
    if (const auto row = found.value_or(Value()).at(0); row.isObject()) {
        const auto cover
            = database.query("SELECT filename FROM assets WHERE resource_id = ? ORDER BY id", { row["id"] });
        auto book = Value::object({ { "title", row["title"] }, { "id", 1 } });
        if (const auto content = json::parse(QStringView(row["content"].toText()))) {
            book.set("authors", (*content)["authors"]);
            book.set("title_long", (*content)["title_long"]);
        }
        if (cover && cover->size() > 0)
            book.set("cover", cover->at(0)["filename"]);
        items.append(Value::object({ { "resource_id", row["id"] }, { "book", book } }));
    }
    setBooksList(items);
}

void LibraryController::onOpenBook(Event& request)
{
    request.stopImmediatePropagation();
    _selectedBook = _booksList.at(0); // the shelf holds one book
    dispatch(*request.clone());
}

void LibraryController::dispose()
{
    if (_view)
        _view->unlistenAll(this);
    _view.reset();
    _booksList = _selectedBook = {};
}

} // namespace reader
