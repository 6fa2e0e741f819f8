/*
 * Turns the marked-up text files of the book into pages made of blocks. readPages() trims each
 * line, sets its fixed spaces and hands it to a Reader, which remembers the current page, the
 * column and whether the last block is still open. A line then starts a page, changes a setting,
 * begins a block or goes on with the open one. Errors from the Reader leave with the file and line
 * number in front.
 */
#include "BookText.h"

#include "Files.h"

#include <QRegularExpression>

#include <stdexcept>

namespace samplebook {
namespace {

// Blocks that begin with a mark, and go on without it until a blank line.
constexpr struct {
    const char* mark;
    BlockKind kind;
} Marks[] = {
    { "## ", BlockKind::Heading },
    { "- ", BlockKind::Point },
    { "? ", BlockKind::Question },
    { "= ", BlockKind::Answer },
};

class Reader {
public:
    void read(const QString& line)
    {
        if (line.startsWith("=== ")) {
            // "=== p004 lesson Leçon 1" gives the code p004, the look "lesson" and the label
            // "Leçon 1", which may contain blanks.
            _pages.push_back({ .code = line.section(' ', 1, 1),
                .look = line.section(' ', 2, 2),
                .label = line.section(' ', 3) });
            _column = Column::Both;
        } else if (_pages.empty()) {
            if (!line.isEmpty())
                throw std::runtime_error("text before the first page");
        } else if (line.isEmpty()) {
            _isOpen = false;
        } else if (line.startsWith("--- ")) {
            const auto name = line.mid(4);
            // Any other name, such as "both", leads back to the full width.
            _column = name == "left" ? Column::Left : name == "right" ? Column::Right : Column::Both;
        } else if (line.startsWith("# ")) {
            _pages.back().title = line.mid(2);
        } else if (!readMarked(line) && !readLink(line)) {
            if (_isOpen)
                goOn(" ", line);
            else
                add({ .text = line });
        }
    }

    std::vector<PageText> take() { return std::move(_pages); }

private:
    std::vector<Block>& blocks() { return _pages.back().blocks; }

    // Returns false for a line without a known mark, which read() then tries as a link and last as
    // plain text.
    bool readMarked(const QString& line)
    {
        static const QRegularExpression figure(R"(^!\[(.*)\]\((.+)\)$)");
        if (const auto parts = figure.match(line); parts.hasMatch()) {
            add({ .kind = BlockKind::Figure, .text = parts.captured(1), .drawing = parts.captured(2) });
            return true;
        }
        // The first line of a box is its title, the next ones its paragraphs: "> Title", "> One",
        // "> Two" give the text "One\nTwo". A strong box begins with "!> " and goes on with "> "
        // as well.
        if (line.startsWith("> ")) {
            if (isOpen(BlockKind::Box))
                goOn("\n", line.mid(2));
            else
                add({ .kind = BlockKind::Box, .title = line.mid(2) });
            return true;
        }
        if (line.startsWith("!> ")) {
            add({ .kind = BlockKind::Box, .title = line.mid(3), .isStrong = true });
            return true;
        }
        if (line.startsWith("| ")) {
            if (isOpen(BlockKind::Table))
                goOn("\n", line.mid(2));
            else
                add({ .kind = BlockKind::Table, .text = line.mid(2) });
            return true;
        }
        // Each mark starts a block of its own, so two lines with "- " are two points.
        for (const auto& [mark, kind] : Marks) {
            if (line.startsWith(mark)) {
                add({ .kind = kind, .text = line.mid(int(strlen(mark))) });
                return true;
            }
        }
        return false;
    }

    // "{code}" says what opens from the block above it.
    bool readLink(const QString& line)
    {
        if (!line.startsWith('{') || !line.endsWith('}') || blocks().empty())
            return false;
        // The block needn't be open: a blank line between it and its link does no harm.
        blocks().back().link = line.sliced(1, line.size() - 2);
        return true;
    }

    void add(Block block)
    {
        block.column = _column;
        blocks().push_back(std::move(block));
        _isOpen = true;
    }

    bool isOpen(BlockKind kind) { return _isOpen && blocks().back().kind == kind; }

    void goOn(const char* between, const QString& text)
    {
        auto& block = blocks().back();
        // The separator is left out while the text is empty, as in a box that has only its title
        // so far.
        block.text += (block.text.isEmpty() ? "" : between) + text;
    }

    std::vector<PageText> _pages;
    Column _column = Column::Both;
    bool _isOpen = false; // until a blank line
};

} // namespace

// In "12 500 km" both blanks become fixed, so no line can break inside the quantity. The patterns
// look at the neighbours without consuming them, which lets the blanks of "1 000 000" match one
// after the other.
QString withFixedSpaces(QString line)
{
    static const QRegularExpression marks(" (?=[:;!?»%÷×=]|…\\.)|(?<=«) ");
    static const QRegularExpression numbers("(?<=[0-9]) (?=[0-9]{3}\\b|°C|k?m\\b|g\\b|s\\b|h\\b|min\\b)");
    static const QRegularExpression pages("(?<=[Pp]age|[Pp]ages) (?=[0-9])|~");
    for (const auto& spaces : { marks, numbers, pages })
        line.replace(spaces, QString(QChar::Nbsp));
    return line;
}

std::vector<PageText> readPages(const QString& file)
{
    Reader reader;
    int number = 0;
    try {
        for (const auto& line : QString::fromUtf8(readFile(file)).split('\n')) {
            ++number;
            reader.read(withFixedSpaces(line.trimmed()));
        }
    } catch (const std::runtime_error& error) {
        // For example "a.txt:3: text before the first page". The number is 0 when the file itself
        // can't be read.
        throw std::runtime_error(qPrintable(QString("%1:%2: %3").arg(file).arg(number).arg(error.what())));
    }
    return reader.take();
}

} // namespace samplebook
