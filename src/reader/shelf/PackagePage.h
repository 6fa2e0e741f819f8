#pragma once

#include "runtime/system/TemporaryFolder.h"
#include "runtime/web/MovieView.h"

namespace reader {

// Shows one page of the package over the shelf, until it is clicked; one that lives takes the clicks itself,
// and is closed by the sign above it.
class PackagePage : public runtime::View {
public:
    PackagePage();

    void show(const QString& path); // a file of the package; nothing happens when it isn't there
    bool hits(QPointF point) const override { return box().contains(point); }

private:
    void close();

    std::shared_ptr<runtime::MovieView> _loader;
    std::shared_ptr<runtime::TemporaryFolder> _folder; // of the page, which sees nothing else
    runtime::FrameClock::Milliseconds _opened{ 0 };
};

} // namespace reader
