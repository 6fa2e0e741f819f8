#pragma once

#include "runtime/components/PointerDrag.h"
#include "runtime/pictures/PictureSurface.h"

#include <QPolygonF>

// The lines that were drawn on a page. A picture never changes: with another line it is another one.
class Lines : public runtime::Picture {
public:
    Lines(QSizeF page, std::vector<QPolygonF> lines);
    QSizeF size() const override { return _page; }
    void draw(QPainter& painter) const override; // in a worker
    qsizetype bytes() const override { return qsizetype(_lines.size()) * 1000; }

private:
    QSizeF _page;
    std::vector<QPolygonF> _lines;
};

// A page under the reader's hands: two fingers zoom it, a marker draws on it, its marks can be pressed.
class PageDesk : public runtime::View {
public:
    static inline const runtime::EventType MarkChosen = "markChosen"; // info: its name

    explicit PageDesk(const runtime::Picture::Ptr& page);
    void addMark(const QString& name, QPointF place); // in the page's units
    void setMarker(bool isArmed);

private:
    void zoom(const runtime::PinchEvent& pinch);
    void beginLine(runtime::PointerEvent& press);
    void keepClick(runtime::PointerEvent& click);

    std::shared_ptr<runtime::View> _sheet = make<runtime::View>(); // its units are the page's
    std::shared_ptr<runtime::PictureSurface> _board;
    std::shared_ptr<runtime::View> _marks;
    std::vector<QPolygonF> _lines;
    runtime::PointerDrag _drag{ *this };
    bool _isArmed = false;
};
