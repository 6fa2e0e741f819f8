#pragma once

#include "runtime/movies/MovieWriter.h"

#include <QPaintDevice>
#include <QPaintEngine>

namespace samplebook {

// Takes what a QPainter draws into a page movie: shapes, gradients, texts with their glyphs. So the same
// code paints pages on the screen, and whatever Qt can paint (an SVG drawing, a text layout) gets into them.
class MovieDevice : public QPaintDevice {
public:
    explicit MovieDevice(const QSize& size);
    ~MovieDevice() override;

    runtime::movies::MovieWriter& writer() { return _writer; }
    QByteArray write() const { return _writer.write(); }
    QPaintEngine* paintEngine() const override { return _engine.get(); }

protected:
    int metric(PaintDeviceMetric metric) const override;

private:
    QSize _size;
    runtime::movies::MovieWriter _writer;
    std::unique_ptr<QPaintEngine> _engine;
};

} // namespace samplebook
