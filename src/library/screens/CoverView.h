#pragma once

#include "runtime/views/View.h"

#include <QPixmap>

namespace library {

// The cover of a book, fitted into its box with a soft shadow. Decoded in the size in which it is shown,
// away from the interface thread; a cover that is still being fetched appears when it is there.
class CoverView : public runtime::View {
public:
    inline static const runtime::EventType LOADED = "coverLoaded"; // or it has failed

    CoverView();
    // The picture's name, as a product says it, and what a blank cover says.
    void setCover(const QString& image, const QString& title);
    void setAlign(Qt::Alignment align); // of the picture in the box
    void setFaded(bool faded); // a book that isn't on the device yet

    bool isLoaded() const { return _isLoaded; } // with or without a picture
    QRectF pictureArea() const; // where the cover lies, blank or not
    bool hits(QPointF point) const override { return pictureArea().contains(point); }

protected:
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override { return box().adjusted(-2, -2, 8, 8); }

private:
    void load();
    void show(const QPixmap& picture);
    void onArrival(const runtime::Event& event);

    void drawBlank(QPainter& painter, const QRectF& area) const;

    QString _image;
    QString _title;
    QString _file; // what is shown or being decoded
    QSize _pixels; // in which size
    QPixmap _picture;
    Qt::Alignment _align = Qt::AlignCenter;
    bool _isLoaded = false;
    bool _isFaded = false;
};

} // namespace library
