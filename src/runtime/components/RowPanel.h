#pragma once

#include "runtime/components/ListRow.h"

#include <functional>
#include <map>

namespace runtime {

// How the rows of a list stand. Rows may be tiles: several of them side by side make a line.
struct ListForm {
    Qt::Orientation scrolls = Qt::Vertical;
    int across = 1; // rows in a line; 0: as many as fit
    double width = 0, height = 0; // of a row; 0: all the room across the scrolling, the row's own along it
    double gap = 0;
    QMarginsF padding{};
};

// What a list shows.
struct Rows {
    int count = 0;
    std::function<std::shared_ptr<View>(const QString& kind)> make;
    std::function<void(View& row, int index)> fill;
    std::function<QString(int index)> kind{}; // rows of one kind replace each other; none: all are alike
};

// The rows of a list inside its scroller. Few rows are all there; of many, only those in sight and their
// neighbours, while the others are counted with the length that a row usually has.
class RowPanel : public View {
public:
    void setForm(const ListForm& form);
    void setRows(Rows rows);
    void refill(int index = -1); // -1: all
    void select(std::vector<int> indexes); // in the order in which they were chosen
    int count() const { return _rows.count; }
    const std::vector<int>& selected() const { return _selected; }

    // By the list, whenever it scrolls or changes its size.
    void setWindow(const QRectF& window);
    std::function<void(QPointF)> scrollBy; // keeps what is seen in place when lengths above it change

    std::shared_ptr<View> rowAt(int index) const; // none: not built
    int indexAt(QPointF point) const; // -1: none
    QRectF areaOf(int index) const;
    int builtCount() const { return int(_built.size()); }

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void commitProperties() override;
    QSizeF measure() override;
    void layOut(QSizeF size) override;

private:
    struct Built {
        std::shared_ptr<View> view;
        QString kind;
    };
    struct Range {
        int first, last; // the one after
        bool operator==(const Range&) const = default;
    };

    // Along the scrolling and across it, so that all directions are one piece of code.
    bool isDown() const { return _form.scrolls == Qt::Vertical; }
    double along(QSizeF size) const { return isDown() ? size.height() : size.width(); }
    double across(QSizeF size) const { return isDown() ? size.width() : size.height(); }
    QMarginsF turnedPadding() const; // left and right: across; top and bottom: along

    void updateLines();
    int lineAt(double position) const;
    Range wanted() const;
    void show(int index);
    void fill(int index, View& row);
    void tell(int index, View& row) const;
    bool isSelected(int index) const;
    void takeLengths();

    ListForm _form;
    Rows _rows;
    std::vector<int> _selected;
    QRectF _window;
    std::map<int, Built> _built;
    std::vector<Built> _spare;

    int _across = 1;
    double _breadth = 0;
    double _usual = 0; // length of a line; 0: none is known yet
    std::vector<double> _lengths; // by line; 0: not known
    std::vector<double> _starts; // by line, and the end of the last one
};

} // namespace runtime
