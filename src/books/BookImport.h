#pragma once

#include "books/BookRows.h"
#include "books/PackageFiles.h"
#include "books/TeacherList.h"

namespace books {

// Turns a package and the user's saved data into the rows of a book. Waits for nobody and shares
// nothing, so that it can run on a worker thread.
struct BookImport {
    std::shared_ptr<const PackageFiles> package;
    QString resourcesFolder; // the application's type tables
    QString userDataFolder;
    QString codeFile; // keeps the code of the book, which is made at its first import

    struct Result {
        BookRows rows;
        TeacherList::ResourceFiles resourceFiles;
        runtime::Value special_chars; // a list of XML elements, or null
        bool printable = true;
        QStringList log; // for the reader's log
        QString error; // why the book can't be opened; empty when it can
        QString notice; // what the user has to know once it is open; empty: nothing
    };
    Result run() const;
};

} // namespace books
