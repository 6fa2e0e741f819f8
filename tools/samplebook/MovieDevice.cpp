/*
 * Records painting as calls to a MovieWriter. QPainter reports its state to
 * MovieEngine::updateState(), which keeps the transform, pen, brush, opacity and clip; the draw
 * methods then map what they get to page coordinates and pass it on. Polygons go through
 * drawPath() and pixmaps through drawImage(). Clipping is done here, by cutting the shapes before
 * they reach the writer.
 */
#include "MovieDevice.h"

#include <cmath>

namespace samplebook {
namespace {

constexpr int DotsPerInch = 72; // one pixel is one point of the printed page

QColor faded(QColor color, qreal opacity)
{
    color.setAlphaF(color.alphaF() * float(opacity));
    return color;
}

// The brush as it looks on the page: gradients that are laid over their object get its place.
QBrush onPage(QBrush brush, const QRectF& object, const QTransform& toPage, qreal opacity)
{
    if (!brush.gradient()) {
        brush.setColor(faded(brush.color(), opacity));
        return brush;
    }
    auto gradient = *brush.gradient();
    auto stops = gradient.stops();
    for (auto& [place, color] : stops)
        color = faded(color, opacity);
    gradient.setStops(stops);

    auto transform = brush.transform();
    if (gradient.coordinateMode() != QGradient::LogicalMode) {
        gradient.setCoordinateMode(QGradient::LogicalMode);
        // Maps the unit square to the box of the object: with a box at (10, 20) of 100 x 50, the
        // point (0.5, 0.5) lands at (60, 45). The brush's own transform comes before this step,
        // the way to the page after it.
        transform *= QTransform(object.width(), 0, 0, object.height(), object.x(), object.y());
    }
    QBrush result(gradient);
    result.setTransform(transform * toPage);
    return result;
}

class MovieEngine : public QPaintEngine {
public:
    // Claiming all features makes QPainter hand over gradients, transforms and opacity as they
    // are, instead of emulating them.
    explicit MovieEngine(runtime::movies::MovieWriter& writer)
        : QPaintEngine(AllFeatures)
        , _writer(writer)
    {
    }

    bool begin(QPaintDevice*) override { return true; }
    bool end() override { return true; }
    Type type() const override { return User; }

    // Only the parts marked as changed are read; the others keep their last values. The transform
    // has to come first, because the clip below is mapped with it.
    void updateState(const QPaintEngineState& state) override
    {
        const auto changed = state.state();
        if (changed & DirtyTransform)
            _toPage = state.transform();
        if (changed & DirtyPen)
            _pen = state.pen();
        if (changed & DirtyBrush)
            _brush = state.brush();
        if (changed & DirtyOpacity)
            _opacity = state.opacity();
        if (changed & (DirtyClipPath | DirtyClipEnabled)) {
            _clip = _toPage.map(state.clipPath());
            _isClipped = state.isClipEnabled() && !_clip.isEmpty();
        }
    }

    // The fill comes first, so that the line lies over it. Gradients are placed by the box of the
    // unmapped path, as their transform already leads to the page.
    void drawPath(const QPainterPath& path) override
    {
        const auto drawn = _toPage.map(path);
        const auto object = path.boundingRect();
        if (_brush.style() != Qt::NoBrush)
            fill(drawn, onPage(_brush, object, _toPage, _opacity));
        if (_pen.style() != Qt::NoPen && _pen.brush().style() != Qt::NoBrush) {
            auto pen = _pen;
            // The path is already mapped, so the pen has to grow with it: width 2 at scale 3
            // becomes 6. A pen of width 0 counts as 1.
            pen.setWidthF((pen.widthF() > 0 ? pen.widthF() : 1) * scale());
            pen.setBrush(onPage(_pen.brush(), object, _toPage, _opacity));
            if (isInside(drawn.boundingRect())) {
                _writer.stroke(drawn, pen);
            } else {
                // A line can't be cut by the clip, but its outline can, as a shape. It is filled
                // by winding, since places where the outline overlaps itself would otherwise
                // become holes.
                auto outline = QPainterPathStroker(pen).createStroke(drawn);
                outline.setFillRule(Qt::WindingFill);
                fill(outline, pen.brush());
            }
        }
    }

    void drawPolygon(const QPointF* points, int count, PolygonDrawMode mode) override
    {
        QPainterPath path;
        path.addPolygon(QPolygonF(QList<QPointF>(points, points + count)));
        if (mode == PolylineMode) {
            // An open line has no inside to fill, so the brush is put away for this one call.
            const auto brush = std::exchange(_brush, Qt::NoBrush);
            drawPath(path);
            _brush = brush;
            return;
        }
        path.closeSubpath();
        path.setFillRule(mode == WindingMode ? Qt::WindingFill : Qt::OddEvenFill);
        drawPath(path);
    }

    void drawTextItem(const QPointF& baseline, const QTextItem& item) override
    {
        auto font = item.font();
        // Pixel sizes are whole numbers, so the scaled size is rounded: 17 at scale 1.5 becomes
        // 26.
        font.setPixelSize(int(std::lround(font.pixelSize() * scale())));
        _writer.text(_toPage.map(baseline), item.text(), font, faded(_pen.color(), _opacity));
    }

    void drawPixmap(const QRectF& place, const QPixmap& pixmap, const QRectF& part) override
    {
        drawImage(place, pixmap.toImage(), part, Qt::AutoColor);
    }

    void drawImage(
        const QRectF& place, const QImage& image, const QRectF& part, Qt::ImageConversionFlags) override
    {
        // Only the used part of the image is stored, widened to whole pixels. Under a rotation the
        // picture fills the upright box around its place.
        _writer.picture(_toPage.mapRect(place), image.copy(part.toAlignedRect()));
    }

private:
    void fill(const QPainterPath& path, const QBrush& brush)
    {
        // A path well within the clip is passed on unchanged, which spares the cutting.
        _writer.fill(isInside(path.boundingRect()) ? path : path.intersected(_clip), brush);
    }

    bool isInside(const QRectF& box) const
    {
        // The box of the clip is narrowed by one on each side: with a clip from 0 to 100, shapes
        // between 1 and 99 count as inside.
        return !_isClipped || _clip.boundingRect().adjusted(1, 1, -1, -1).contains(box);
    }

    // The determinant tells how areas grow, its root how lengths do on average: stretching by 2
    // and 8 gives 16, so 4.
    qreal scale() const { return std::sqrt(std::abs(_toPage.determinant())); }

    runtime::movies::MovieWriter& _writer;
    QTransform _toPage;
    QPen _pen;
    QBrush _brush;
    qreal _opacity = 1;
    QPainterPath _clip; // on the page, from setClipPath(); texts and pictures pass it
    bool _isClipped = false;
};

} // namespace

// The engine keeps a reference to the writer, so the writer has to be declared before it: it is
// then built first and destroyed last.
MovieDevice::MovieDevice(const QSize& size)
    : _size(size)
    , _writer(size.width(), size.height())
    , _engine(std::make_unique<MovieEngine>(_writer))
{
}

MovieDevice::~MovieDevice() = default;

int MovieDevice::metric(PaintDeviceMetric metric) const
{
    switch (metric) {
    case PdmWidth:
        return _size.width();
    case PdmHeight:
        return _size.height();
    case PdmWidthMM:
        // At 72 dots per inch, 720 pixels are 254 mm.
        return int(_size.width() * 25.4 / DotsPerInch);
    case PdmHeightMM:
        return int(_size.height() * 25.4 / DotsPerInch);
    case PdmDpiX:
    case PdmDpiY:
    case PdmPhysicalDpiX:
    case PdmPhysicalDpiY:
        return DotsPerInch;
    case PdmNumColors:
        return 0x1000000;
    case PdmDepth:
        return 32;
    case PdmDevicePixelRatio:
        return 1;
    case PdmDevicePixelRatioScaled:
        // Qt asks for the ratio multiplied by a fixed factor, to carry fractions in a whole
        // number; the ratio itself is 1.
        return int(devicePixelRatioFScale());
    }
    return 0;
}

} // namespace samplebook
