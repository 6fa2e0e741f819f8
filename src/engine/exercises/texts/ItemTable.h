#pragma once

#include "runtime/views/View.h"

namespace engine {

// Rows of a text and cells, which stand in columns of one width, in their middle.
class ItemTable : public runtime::View {
public:
    explicit ItemTable(double gap)
        : _gap(gap)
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

    double _gap;
    std::vector<Row> _rows;
};

} // namespace engine
