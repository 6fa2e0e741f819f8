/*
 * Places one or two page pictures on a single sheet and scales them to a common height. The
 * factory hands out one shared instance per combination of pages and places for as long as
 * somebody holds it. The constructor settles the geometry once, and drawing only reads it.
 */
#include "engine/viewer/page/SpreadPicture.h"

#include <QPainter>

#include <algorithm>
#include <vector>

namespace engine {
namespace {

double widthAt(double height, const QSizeF& page)
{
    return page.width() * height / page.height();
}

void drawPage(QPainter& painter, const runtime::Picture& page, double x, double height)
{
    painter.save();
    painter.translate(x, 0);
    const auto scale = height / page.size().height();
    painter.scale(scale, scale);
    page.draw(painter);
    painter.restore();
}

} // namespace

runtime::Picture::Ptr SpreadPicture::of(const Ptr& left, const Ptr& right, int places)
{
    static std::vector<std::weak_ptr<const SpreadPicture>> known;
    // The list holds weak pointers and so keeps no picture alive. Dead entries go first, because
    // the loop uses what lock() returns without checking it.
    std::erase_if(known, [](const auto& spread) { return spread.expired(); });
    for (const auto& weak : known) {
        if (const auto spread = weak.lock(); spread->shows(left, right, places))
            return spread;
    }
    const std::shared_ptr<const SpreadPicture> spread(new SpreadPicture(left, right, places));
    known.push_back(spread);
    return spread;
}

SpreadPicture::SpreadPicture(Ptr left, Ptr right, int places)
    : _left(std::move(left))
    , _right(std::move(right))
    , _places(places)
{
    if (_left && _right) {
        // The taller page sets the height and the other grows in proportion: 100x200 beside
        // 100x100 gives widths 100 and 200, so _middle is 100 and the size 300x200.
        const auto height = std::max(_left->size().height(), _right->size().height());
        _middle = widthAt(height, _left->size());
        _size = { _middle + widthAt(height, _right->size()), height };
        return;
    }
    const auto page = (_left ? _left : _right)->size();
    _size = { page.width() * places, page.height() };
    // A lone page 100 wide with two places gives a sheet of 200 and _middle 100: a right page is
    // drawn there, a left page at 0. With one place _middle is 0.
    _middle = _size.width() - page.width();
}

bool SpreadPicture::shows(const Ptr& left, const Ptr& right, int places) const
{
    return _left == left && _right == right && _places == places;
}

void SpreadPicture::draw(QPainter& painter) const
{
    painter.fillRect(QRectF({}, _size), Qt::white);
    if (_left)
        drawPage(painter, *_left, 0, _size.height());
    if (_right)
        drawPage(painter, *_right, _middle, _size.height());
}

qsizetype SpreadPicture::bytes() const
{
    return (_left ? _left->bytes() : 0) + (_right ? _right->bytes() : 0);
}

} // namespace engine
