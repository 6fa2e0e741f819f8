#include "reader/shelf/BooksLibrary.h"

#include "books/ZarnMng.h"

using namespace runtime;

namespace reader {

void BooksLibrary::setBooksList(Value items)
{
    _booksList = std::move(items);
    if (const auto first = _booksList.at(0); first.isObject()) {
        _title = first["book"]["title_long"].toText();
        _authors = first["book"]["authors"].toText();
    }
    invalidateProperties();
}

void BooksLibrary::commitProperties()
{
    Component::commitProperties();
    if (!skin())
        return;
    const auto& package = books::ZarnMng::getInstance();
    emptyLibrary->setVisible(_booksList.size() == 0);
    authorsBtn->show(package.hasAuthors());
    creditsBtn->show(package.hasCredits());
    partnersBtn->show(package.hasPartners());
}

} // namespace reader
