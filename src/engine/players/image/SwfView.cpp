/*
 * Shows one picture or movie in a window and reports when it cannot be loaded. The skin offers the
 * loader, partAdded() listens to it for errors, and showData() gives it the source.
 */
#include "engine/players/image/SwfView.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/players/frame/WindowSkin.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {
namespace {

class SwfViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        auto loader = content().make<MovieView>();
        loader->fillParent();
        offer("loader", loader);
    }
};

} // namespace

SwfView::SwfView()
{
    once([] {
        skins::add<SwfViewDefaultSkin>("SwfViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "SwfView", "SwfViewDefaultSkin" } });
    });
}

void SwfView::partAdded(const PartSlot& part)
{
    WindowView::partAdded(part);
    if (part == loader)
        loader->picture().listen(picture::Error, this, &SwfView::reportError);
}

void SwfView::showData()
{
    // Set before the source. "img" gives false; another code, or none, gives true.
    loader->setFitted(data()["resource_type_code"] != "img");
    loader->setSource(data()["source"].toText());
}

void SwfView::reportError()
{
    dispatch(BookApplicationEvent(BookApplicationEvent::REGISTER_DEBUG,
        Value::object({ { "debugName", "\t[SWF-VIEW]" }, { "functionName", "onLoaderIOError" },
            { "value", data()["source"] } }),
        true));
    const auto notice = std::make_shared<CustomAlert>("Cette image ne peut pas être affichée.");
    // Confirming takes the same way as the close button, so the mediator removes the window.
    notice->listen(CustomAlert::CONFIRM, this, &SwfView::clickClose);
    notice->open(*this, true);
}

void SwfView::dispose()
{
    // The empty source takes the picture or movie off the loader, if a skin has brought one.
    if (loader)
        loader->setSource({});
}

} // namespace engine
