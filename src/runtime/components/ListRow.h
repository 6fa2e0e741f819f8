#pragma once

#include "runtime/views/View.h"

namespace runtime {

// A row of a list that says when it is selected. A class of your own gets its item by setItem(), which
// must fill every field anew, since a row serves one item after another:
//
//     class BookRow : public ListRow {
//     public:
//         void setItem(const Book& book) { _title->setText(book.title); }
//     };
class ListRow : public View {
public:
    int index() const { return _index; } // -1: not in use
    bool isSelected() const { return _isSelected; }
    void setHighlighted(bool highlighted); // whether a selected row has a colour of its own
    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    virtual void selectedChanged() { }
    void draw(QPainter& painter) override;

private:
    friend class RowPanel;
    void setState(int index, bool isSelected);

    int _index = -1;
    bool _isSelected = false;
    bool _isHighlighted = true;
};

} // namespace runtime
