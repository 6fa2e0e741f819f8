#include "reader/shelf/PackagePage.h"

#include "books/ZarnMng.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/views/InputEvents.h"

using namespace runtime;

namespace reader {

PackagePage::PackagePage()
{
    fill();
    setVisible(false);
    auto sheet = make<Plate>(theme::Paper);
    sheet->setFilters({ { .color = theme::rgb(0, 110), .blur = 20, .distance = 4 } });
    sheet->fill();
    auto maskLoader = make<View>();
    maskLoader->setClipped(true);
    maskLoader->fill();
    _loader = maskLoader->make<PictureView>();
    _loader->setName("loader");
    _loader->fill();

    auto sign = make<Plate>(theme::Graphite, Round, Border{ theme::Paper, 2 });
    sign->resizeTo(theme::Touch, theme::Touch);
    sign->wish([](auto& wish) { wish.right = wish.top = theme::Step; });
    sign->make<Icon>("close", 24, theme::OnGraphite)->wish([](auto& wish) {
        wish.horizontalCenter = wish.verticalCenter = 0;
    });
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
