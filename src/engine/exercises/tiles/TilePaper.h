#pragma once

#include "runtime/views/View.h"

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

protected:
    QSizeF measure() override
    {
        constexpr double Margin = 20;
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
    std::function<Places()> _arrange;
    std::function<void()> _arranged;
};

} // namespace engine
