#include "reader/shelf/PackagePage.h"

#include "books/ZarnMng.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/views/InputEvents.h"

using namespace runtime;

namespace reader {

PackagePage::PackagePage()
{
    fillParent();
    setVisible(false);
    auto sheet = make<Plate>(theme::Paper);
    sheet->setFilters({ { .color = theme::rgb(0, 110), .blur = 20, .distance = 4 } });
    sheet->fillParent();
    auto maskLoader = make<View>();
    maskLoader->setClipped(true);
    maskLoader->fillParent();
    _loader = maskLoader->make<PictureView>();
    _loader->setName("loader");
    _loader->fillParent();

    auto sign = make<Plate>(theme::Graphite, Round, Border{ theme::Paper, 2 });
    sign->resizeTo(theme::Touch, theme::Touch);
    sign->wish({ .right = theme::Step, .top = theme::Step });
    sign->make<Icon>("close", 24, theme::OnGraphite)->centerInParent();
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
