#include "books/Schema.h"

#include <QFile>
#include <QTextStream>

// Writes the empty resource database, which the application copies whenever a book is opened.
int main(int argc, char** argv)
{
    QTextStream errors(stderr);
    if (argc != 2) {
        errors << "usage: tessaro-database FILE\n";
        return 1;
    }
    const auto error = books::writeEmptyDatabase(QFile::decodeName(argv[1]));
    if (!error.isEmpty())
        errors << argv[1] << ": " << error << '\n';
    return error.isEmpty() ? 0 : 1;
}
