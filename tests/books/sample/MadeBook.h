#pragma once

#include <QString>

// Books of any size, made up for tests and benchmarks.
namespace tests {

struct BookSize {
    int pages = 400;
    int items = 5000; // of the resource list, all types by turns
    int links = 8000; // placed on pages
    int files = 0; // small ones in "ressources"
};

// The folder of a book, ready to be packed.
void writeBook(const QString& folder, const BookSize& size = {});

// What a user left behind: resources and as many links, which place them on the pages of such a book.
void writeUserData(const QString& folder, int resources = 1000);

// No server can be reached from here on.
void cutNetwork();

// An application directory and the user's storage in one folder, for PathUtil: with the real type tables
// and an empty database. Cuts the network as well.
void useFolders(const QString& folder);

// Packs a folder and answers the package's path; needs an application object.
QString packFolder(const QString& folder, const QString& name);

// Imports a package into the database, as the reader does. Answers "complete", or the reason why it fails.
QString openBook(const QString& package);

} // namespace tests
