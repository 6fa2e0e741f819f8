#pragma once

#include "runtime/movies/Figure.h"

namespace runtime::movies {

// White paper behind a text field, and a black border as thin and crisp as the page lets it be.
class FieldFrame : public Figure {
public:
    explicit FieldFrame(const QRectF& paper)
        : _paper(paper)
    {
    }

    QRectF bounds() const override;
    double effort(double scale) const override { return effort::area(_paper, scale, 1); }
    void draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const override;

private:
    QRectF _paper;
};

} // namespace runtime::movies
