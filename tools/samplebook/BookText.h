#pragma once

#include <QString>

#include <vector>

// The text of the sample book as its files hold it; samples/README.md tells how they are written.
namespace samplebook {

enum class BlockKind { Heading, Paragraph, Point, Question, Figure, Box };
enum class Column { Both, Left, Right };

struct Block {
    BlockKind kind = BlockKind::Paragraph;
    Column column = Column::Both;
    QString text; // "**bold**" and "*italic*"; the caption of a figure
    QString title; // of a box
    QString drawing; // of a figure: its file
    QString link; // the code of what opens here, and attributes of its link
};

struct PageText {
    QString code;
    QString look; // how the page is laid out: "lesson"
    QString title;
    std::vector<Block> blocks;
};

// Throws std::runtime_error with the line that can't be read.
std::vector<PageText> readPages(const QString& file);

} // namespace samplebook
