#pragma once

#include "runtime/views/View.h"

#include <optional>

namespace engine {

// The open pages as they lie in the window: whole, or the half that is read, fitted or enlarged. What lies on
// them is placed in the pages' own units and goes along.
class PageSheet : public runtime::View {
public:
    static constexpr double MinZoom = 1;
    static constexpr double MaxZoom = 5;

    PageSheet();

    runtime::View& content() { return *_content; } // as large as all pages
    QRectF shown() const { return _shown; } // the part of it that can be seen
    void setPages(QSizeF pages, const QRectF& shown);

    double zoom() const { return _zoom; } // 1: fitted into the window
    bool setZoom(double zoom); // kept between the bounds; false: nothing has changed
    void showArea(const QRectF& area); // of the content, as large as it can be

    // In fingers it goes where they lead. Let go, it stays there, as far as the window is covered.
    void take();
    void moveBy(QPointF distance);
    void enlarge(QPointF center, double factor); // a point of the parent that keeps its place
    void letGo();
    bool isTaken() const { return _isTaken; }

    void layIn(QSizeF window);

private:
    struct Lie {
        double scale;
        QPointF corner;
    };
    double fitScale() const;
    Lie lieFor(double zoom) const;
    void lay(const Lie& lie);
    bool isAt(const Lie& lie) const; // as far as an eye can tell
    void glide();

    std::shared_ptr<runtime::View> _content = make<runtime::View>();
    QRectF _shown;
    QSizeF _window;
    double _zoom = 1;
    std::optional<QPointF> _center; // of the content, in the middle of the window; none: of what is shown
    bool _isTaken = false;
    bool _wasLetGo = false;
    std::shared_ptr<Owner> _glide; // while it runs
};

} // namespace engine
