#include "BookText.h"

#include <QFile>
#include <QRegularExpression>

#include <stdexcept>

namespace samplebook {
namespace {

// Reads one file line by line; a blank line ends a paragraph.
class Reader {
public:
    void read(QString line)
    {
        if (line.startsWith("=== "))
            return startPage(line.mid(4));
        if (_pages.empty())
            throw std::runtime_error("text before the first page");

        auto& page = _pages.back();
        if (line.isEmpty()) {
            _isOpen = false;
        } else if (line.startsWith("# ")) {
            page.title = line.mid(2);
        } else if (line.startsWith("--- ")) {
            startColumn(line.mid(4));
        } else if (line.startsWith("## ")) {
            add({ .kind = BlockKind::Heading, .text = line.mid(3) });
        } else if (line.startsWith("- ")) {
            add({ .kind = BlockKind::Point, .text = line.mid(2) });
        } else if (line.startsWith("? ")) {
            add({ .kind = BlockKind::Question, .text = line.mid(2) });
        } else if (line.startsWith("![")) {
            addFigure(line);
        } else if (line.startsWith("> ")) {
            add({ .kind = BlockKind::Box, .title = line.mid(2) });
        } else if (line.startsWith("{") && line.endsWith("}") && !page.blocks.empty()) {
            page.blocks.back().link = line.sliced(1, line.size() - 2);
        } else if (_isOpen) {
            auto& text = page.blocks.back().text;
            text += (text.isEmpty() ? "" : " ") + line;
        } else {
            add({ .text = line });
        }
    }

    std::vector<PageText> take() { return std::move(_pages); }

private:
    void startPage(const QString& line)
    {
        _pages.push_back({ .code = line.section(' ', 0, 0), .look = line.section(' ', 1) });
        _column = Column::Both;
    }

    void startColumn(const QString& name)
    {
        _column = name == "left" ? Column::Left : name == "right" ? Column::Right : Column::Both;
        _isOpen = false;
    }

    void add(Block block)
    {
        block.column = _column;
        _pages.back().blocks.push_back(std::move(block));
        _isOpen = true;
    }

    void addFigure(const QString& line)
    {
        static const QRegularExpression form(R"(^!\[(.*)\]\((.+)\)$)");
        const auto match = form.match(line);
        if (!match.hasMatch())
            throw std::runtime_error("a figure is written ![caption](file.svg)");
        add({ .kind = BlockKind::Figure, .text = match.captured(1), .drawing = match.captured(2) });
    }

    std::vector<PageText> _pages;
    Column _column = Column::Both;
    bool _isOpen = false; // the next line goes on with the last block
};

} // namespace

std::vector<PageText> readPages(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error(qPrintable(path + ": " + file.errorString()));

    Reader reader;
    int number = 0;
    try {
        for (const auto& line : QString::fromUtf8(file.readAll()).split('\n')) {
            ++number;
            reader.read(line.trimmed());
        }
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(qPrintable(QString("%1:%2: %3").arg(path).arg(number).arg(error.what())));
    }
    return reader.take();
}

} // namespace samplebook
