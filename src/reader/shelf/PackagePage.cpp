#include "reader/shelf/PackagePage.h"

#include "books/ZarnMng.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace reader {

PackagePage::PackagePage()
{
    fill();
    setVisible(false);
    make<Plate>(theme::Dimming)->fill();

    auto maskLoader = make<Plate>(theme::Paper);
    maskLoader->setClipped(true);
    maskLoader->wish([](auto& wish) { wish.left = wish.right = wish.top = wish.bottom = theme::Margin; });
    _loader = maskLoader->make<PictureView>();
    _loader->setName("loader");
    _loader->fill();
    _loader->listen(picture::Error, this, &PackagePage::close);
    listen(pointer::Click, this, &PackagePage::close);
}

void PackagePage::show(const QString& path)
{
    const auto bytes = books::ZarnMng::getInstance().getFile(path);
    if (!bytes)
        return;
    _loader->setSource(*bytes);
    setVisible(true);
}

void PackagePage::close()
{
    setVisible(false);
    _loader->setSource({});
}

} // namespace reader
