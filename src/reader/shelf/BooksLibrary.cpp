/*
 * Takes title and authors from the first item of the list it is given and only marks itself as
 * changed; commitProperties writes them to the parts later, so the list may come before the skin
 * does.
 */
#include "reader/shelf/BooksLibrary.h"

#include "books/ZarnMng.h"
#include "reader/shelf/BooksLibrarySkin.h"

using namespace runtime;

namespace reader {

BooksLibrary::BooksLibrary()
{
    addShelfSkins();
}

void BooksLibrary::setBooksList(const Value& items)
{
    if (items == _booksList)
        return;
    _booksList = items;
    if (items.size() > 0) {
        const auto book = items.at(0)["book"];
        _title = book["title_long"].toText();
        _authors = book["authors"].toText();
    }
    invalidateProperties();
}

void BooksLibrary::commitProperties()
{
    Component::commitProperties();
    emptyLibrary->setVisible(_booksList.size() == 0);
    const auto& package = books::ZarnMng::getInstance();
    authorsBtn->show(package.hasAuthors());
    creditsBtn->show(package.hasCredits());
    partnersBtn->show(package.hasPartners());

    // A skin may leave out these three parts, so each is tested before use; those above are
    // required.
    if (titleDisplay)
        titleDisplay->setText(_title);
    if (authorsDisplay)
        authorsDisplay->setText(_authors);
    if (cover) {
        cover->setVisible(_booksList.size() > 0);
        cover->setData(_booksList.at(0));
    }
}

} // namespace reader
