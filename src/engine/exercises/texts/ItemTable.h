#pragma once

#include "runtime/views/View.h"

namespace engine {

// Rows of a text and cells, which stand in columns of one width, in their middle.
class ItemTable : public runtime::View {
public:
    // What to do where there is too little room: break the texts, or go on below with the next columns.
    enum class Narrow { Break, Fold };

    ItemTable(double gap, Narrow narrow)
        : _gap(gap)
        , _narrow(narrow)
    {
    }
    void beginRow() { _rows.emplace_back(); }
    void setHead(std::shared_ptr<runtime::View> head) { _rows.back().head = std::move(head); }
    void addCell(std::shared_ptr<runtime::View> cell) { _rows.back().cells.push_back(std::move(cell)); }

protected:
    QSizeF measure() override;
    void layOut(QSizeF size) override;

private:
    struct Row {
        std::shared_ptr<runtime::View> head; // may be missing
        std::vector<std::shared_ptr<runtime::View>> cells;

        double height() const;
    };
    double headWidth() const; // of the widest one
    double cellWidth() const;
    std::size_t columns() const;
    double rowsHeight() const;

    double _gap;
    Narrow _narrow;
    std::size_t _folds = 1; // how often the rows stand one below the other
    std::vector<Row> _rows;
};

} // namespace engine
