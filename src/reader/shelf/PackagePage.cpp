/*
 * Copies a page out of the package into a temporary folder of its own and loads it from there,
 * since the loader needs a file address. show() makes the view visible only once the copy is
 * written. A click, the sign or a loading error leads to close(), which hides the page and gives
 * up the folder.
 */
#include "reader/shelf/PackagePage.h"

#include "books/ZarnMng.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/views/DoubleTap.h"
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
    _loader = make<MovieView>();
    _loader->picture().setName("loader");
    // What lives would lie above the sign.
    _loader->wish({ .left = 0, .right = 0, .top = theme::Touch + 2 * theme::Step, .bottom = 0 });

    auto sign = make<Plate>(theme::Graphite, Round, Border{ theme::Paper, 2 });
    sign->setName("closePageBtn");
    sign->resizeTo(theme::Touch, theme::Touch);
    sign->wish({ .right = theme::Step, .top = theme::Step });
    sign->make<Icon>("close", 24, theme::OnGraphite)->centerInParent();
    sign->listen(pointer::Click, this, &PackagePage::close);
    // Clicks on a living page are left to it. Otherwise a click closes only when the double tap
    // time has passed since show(), so the second tap of a double tap doesn't shut the page at
    // once.
    listen(pointer::Click, this, [this] {
        // Children tap twice on the button that opens it.
        if (!_loader->isLiving() && FrameClock::instance().now() - _opened >= doubleTapTime())
            close();
    });
    _loader->picture().listen(picture::Error, this, &PackagePage::close);
}

void PackagePage::show(const QString& path)
{
    const auto bytes = books::ZarnMng::getInstance().getFile(path);
    _folder = TemporaryFolder::create();
    const auto file = _folder ? _folder->path() + "/page.swf" : QString();
    // A missing file, no folder or a failed copy ends here, before anything is loaded or shown.
    if (!bytes || file.isEmpty() || !writeCopy(file, *bytes))
        return;
    _loader->setSource(fileAddress(file));
    setVisible(true);
    _opened = FrameClock::instance().now();
}

void PackagePage::close()
{
    setVisible(false);
    // The loader lets go of the file before its folder is dropped.
    _loader->setSource({});
    _folder.reset();
}

} // namespace reader
