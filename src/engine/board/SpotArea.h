#pragma once

#include "engine/board/AnnotationsVO.h"
#include "runtime/views/View.h"

namespace engine {

// Darkens the whole board but for one spot, a rectangle or an ellipse.
class SpotArea : public runtime::View {
public:
    void setScale(const BoardScale& scale);
    const std::optional<SpotRecord>& record() const { return _record; }
    void setRecord(std::optional<SpotRecord> record); // none: nothing is dark

    QRectF spot() const; // in pixels
    void setSpot(const QString& type, const QRectF& spot);
    void preview(const QString& type, const QRectF& spot); // until it is set

    bool hits(QPointF point) const override { return _record && box().contains(point); }

protected:
    void draw(QPainter& painter) override;

private:
    std::optional<SpotRecord> _record;
    std::optional<QPainterPath> _preview;
    BoardScale _scale;
};

} // namespace engine
