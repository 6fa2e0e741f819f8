#pragma once

#include "runtime/components/TextBlock.h"
#include "runtime/pictures/PictureView.h"

namespace library {

// The cover of a book, fitted into its box with a soft shadow. Until it is there, and when there is none,
// the title stands in its place.
class CoverView : public runtime::PictureView {
public:
    inline static const runtime::EventType LOADED = "coverLoaded"; // or it has failed

    CoverView();
    // The picture's name, as a product says it, and what a blank cover says.
    void setCover(const QString& image, const QString& title);
    void setFaded(bool faded); // a book that isn't on the device yet

    bool isLoaded() const { return picture() || _isMissing; } // with or without a picture
    QRectF coverArea() const; // where the cover lies, blank or not
    bool hits(QPointF point) const override { return coverArea().contains(point); }

protected:
    QSizeF measure() override { return { 0, 0 }; } // the box is given, whatever the picture
    void draw(QPainter& painter) override;
    void drawStill(QPainter& painter) override;
    QRectF drawnArea() const override { return box().adjusted(-2, -2, 8, 8); }

private:
    void load();
    void loaded();
    void missing();
    void drawFramed(QPainter& painter, const std::function<void()>& drawPicture);
    void drawTitle(QPainter& painter, const QRectF& area);

    QString _image;
    QString _title;
    runtime::TextBlock _titleLines; // on a blank cover
    bool _isMissing = false;
    bool _isFaded = false;
};

} // namespace library
