#pragma once

#include <QString>

#include <vector>

// The text of the sample book as its files hold it; samples/README.md tells how they are written.
namespace samplebook {

enum class BlockKind { Heading, Paragraph, Point, Question, Answer, Figure, Box, Table };
enum class Column { Both, Left, Right };

struct Block {
    BlockKind kind = BlockKind::Paragraph;
    Column column = Column::Both;
    // "**bold**" and "*italic*"; the caption of a figure. A box has a line for each paragraph, a table one
    // for each row.
    QString text;
    QString title; // of a box
    bool isStrong = false; // the most important box of its page
    QString drawing; // of a figure: its files, the later ones over the first
    QString link; // the code of what opens here, and attributes of its link
};

struct PageText {
    QString code;
    QString look; // how the page is laid out: "lesson"
    QString label; // what it is called in the book: "Leçon 1"
    QString title;
    std::vector<Block> blocks;
};

// Sets the spaces that French typography keeps together, so that authors type plain ones; "~" is another.
QString withFixedSpaces(QString line);

// Throws std::runtime_error with the line that can't be read.
std::vector<PageText> readPages(const QString& file);

} // namespace samplebook
