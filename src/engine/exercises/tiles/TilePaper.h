#pragma once

#include "runtime/components/Scroller.h"

#include <functional>

namespace engine {

// Where the tiles of an activity lie that arranges them itself: anew whenever one of them changes its size.
class TilePaper : public runtime::View {
public:
    using Places = std::vector<std::pair<runtime::View*, QRectF>>;

    explicit TilePaper(
        std::function<Places()> arrange, std::function<void()> arranged = [] {})
        : _arrange(std::move(arrange))
        , _arranged(std::move(arranged))
    {
        fillParent();
        setKeepsPress(true); // a hand that comes to rest on the screen takes no tile from the finger
    }
    void arrangeAgain()
    {
        invalidateSize();
        invalidateLayout();
    }
    // From there to the edge of the window, which may be narrower than a document counts on.
    double widthFrom(double x) const
    {
        constexpr double Least = 240; // further out, one has to scroll

        const auto* window = ancestor<runtime::Scroller>();
        return window ? std::max(Least, window->width() - x - Margin)
                      : std::numeric_limits<double>::infinity();
    }

protected:
    QSizeF measure() override
    {
        QRectF all;
        for (const auto& [tile, area] : _arrange())
            all |= area;
        return { all.right() + Margin, all.bottom() + Margin };
    }
    void layOut(QSizeF) override
    {
        for (const auto& [tile, area] : _arrange())
            place(*tile, area);
        _arranged();
    }

private:
    static constexpr double Margin = 20;

    std::function<Places()> _arrange;
    std::function<void()> _arranged;
};

} // namespace engine
