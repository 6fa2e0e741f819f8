/*
 * Reads one book and its cover's file name from the database, makes a shelf item of them and hands
 * the list to the view. This happens on construction and again on each setView. A request to open
 * the book comes up from the cover, is stopped here, and goes out again from the controller once
 * selectedBook() is set.
 */
#include "reader/shelf/LibraryController.h"

#include "books/Database.h"
#include "books/PathUtil.h"
#include "runtime/values/Json.h"

using namespace runtime;

namespace reader {
namespace {

constexpr auto Books = "SELECT * FROM resources WHERE resource_type_id = 12";
constexpr auto Assets = "SELECT filename FROM assets WHERE resource_id = ?";

Value first(books::Database& database, const char* sql, const books::Database::Values& values = {})
{
    // A failed query and one without rows both end as a value that is no object, which is what the
    // callers test for.
    return database.query(sql, values).value_or(Value()).at(0);
}

Value itemOf(const Value& resource, const Value& cover)
{
    // The id within the book is 1 whatever the row says; the database's own id is kept as
    // resource_id.
    auto book = Value::object({ { "title", resource["title"] }, { "id", 1 } });
    // When the content isn't readable JSON, the book goes without authors and long title.
    if (const auto content = json::parse(resource["content"].toText())) {
        book.set("authors", (*content)["authors"]);
        book.set("title_long", (*content)["title_long"]);
    }
    if (cover.isObject())
        book.set("cover", cover["filename"]);
    return Value::object({ { "resource_id", resource["id"] }, { "book", book } });
}

} // namespace

void LibraryController::readShelf()
{
    books::Database database;
    database.open(books::PathUtil::getInstance().localStore() + "/db");
    auto items = Value::list();
    if (const auto book = first(database, Books); book.isObject())
        items.append(itemOf(book, first(database, Assets, { book["id"] })));
    setBooksList(items);
}

void LibraryController::setBooksList(const Value& items)
{
    _booksList = items;
    if (_view)
        _view->setBooksList(Value::list(items.items()));
}

void LibraryController::setView(const std::shared_ptr<BooksLibrary>& view)
{
    // Setting the same view again adds no second listener, but the shelf is still read anew below.
    if (view != _view) {
        if (_view)
            _view->unlistenAll(this);
        _view = view;
        if (_view)
            _view->listen(OPEN_BOOK_REQUEST, this, &LibraryController::onOpenBook);
    }
    readShelf();
}

void LibraryController::onOpenBook(Event& request)
{
    request.stopImmediatePropagation();
    // This comes before the dispatch, so that listeners already find the clicked book in
    // selectedBook().
    if (const auto* cover = request.targetAs<BooksLibraryItemRendererCover>())
        _selectedBook = cover->data();
    dispatch(*request.clone());
}

void LibraryController::dispose()
{
    if (_view)
        _view->unlistenAll(this);
    _view.reset();
    _booksList = {};
    _selectedBook = {};
}

} // namespace reader
