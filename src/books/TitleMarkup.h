#pragma once

#include <QString>

#include <vector>

namespace books {

// Titles carry a small markup: "<i>", "<b>", "<math>", "§sup§" and "§sub§", each ended by the same with a
// "/".
struct TitlePiece {
    enum Mark { None, Italic, Bold, Math, Superscript, Subscript };

    QString text; // what is read
    Mark mark = None; // what begins or ends here, in place of a text
    bool isEnd = false;
};

// The first and the last piece are texts, empty ones too, unless a mark swallows them.
std::vector<TitlePiece> titlePieces(const QString& title);
QString titleAsRead(const QString& title); // without them

// A text as one looks for it, by what is read: without marks, capitals and accents, with the letters and
// signs that a keyboard has, and with one blank between two words and none around them.
QString searchable(const QString& title);
QString searchableTyped(const QString& text); // has no marks

} // namespace books
