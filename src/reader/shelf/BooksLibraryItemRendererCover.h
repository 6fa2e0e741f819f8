#pragma once

#include "runtime/components/Plate.h"
#include "runtime/pictures/PictureView.h"

namespace reader {

// The cover of the book on the shelf. It asks the host for its picture, and for the book when it is clicked.
class BooksLibraryItemRendererCover : public runtime::View {
public:
    BooksLibraryItemRendererCover();

    const runtime::Value& data() const { return _data; } // a shelf item, or nothing
    void setData(const runtime::Value& item);

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void layOut(QSizeF size) override;

private:
    void showPointer(bool isOver, bool isPressed);

    runtime::Value _data;
    QString _cover; // the one asked for last
    std::shared_ptr<runtime::Plate> _blank; // until there is a picture
    std::shared_ptr<runtime::PictureView> _image;
    std::shared_ptr<runtime::Plate> _sign; // that the book can be read, on the corner of its cover
};

} // namespace reader
