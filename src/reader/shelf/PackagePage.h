#pragma once

#include "runtime/pictures/PictureView.h"

namespace reader {

// Shows one page of the package over the shelf, until it is clicked.
class PackagePage : public runtime::View {
public:
    PackagePage();

    void show(const QString& path); // a file of the package; nothing happens when it isn't there
    bool hits(QPointF point) const override { return box().contains(point); }

private:
    void close();

    std::shared_ptr<runtime::PictureView> _loader;
};

} // namespace reader
