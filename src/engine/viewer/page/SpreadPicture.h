#pragma once

#include "runtime/pictures/Picture.h"

#include <QRectF>

namespace engine {

// One page, or two side by side at one height, on white paper. A page that is missing leaves its place white.
class SpreadPicture : public runtime::Picture {
public:
    // `places` for pages, 1 or 2; at least one page. The same pages give the same picture while somebody
    // holds it, so that its drawings are found again.
    static Ptr of(const Ptr& left, const Ptr& right, int places);

    QSizeF size() const override { return _size; }
    void draw(QPainter& painter) const override;
    qsizetype bytes() const override;

private:
    SpreadPicture(Ptr left, Ptr right, int places);
    bool shows(const Ptr& left, const Ptr& right, int places) const;

    Ptr _left, _right;
    int _places;
    QSizeF _size;
    double _middle = 0; // where the right page begins
};

} // namespace engine
