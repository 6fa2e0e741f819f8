/*
 * Shows the pictures that an XML document lists. showData() empties the player, has the document
 * read in the background and passes the list on; the reading belongs to an Owner that the next
 * gallery replaces and dispose() drops.
 */
#include "engine/players/gallery/GalleryView.h"

#include "engine/players/frame/WindowSkin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Background.h"
#include "runtime/system/FileAddress.h"
#include "runtime/values/Xml.h"

#include <QFile>
#include <QFileInfo>

using namespace runtime;

namespace engine {
namespace {

class GalleryViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        auto player = content().make<GalleryPlayer>();
        player->fillParent();
        offer("galleryPlayer", player);
    }
};

// Works on its argument alone, since it runs in the background. A file that cannot be opened or
// parsed gives an empty list.
std::vector<GalleryPlayer::Picture> readGallery(const QString& document)
{
    QFile file(document);
    const auto root = file.open(QFile::ReadOnly) ? XmlNode::parse(file.readAll()) : nullptr;
    std::vector<GalleryPlayer::Picture> pictures;
    if (!root)
        return pictures;
    const auto folder = QFileInfo(document).path();
    for (const auto& image : root->elements(u"image")) {
        const auto source = image->childText(u"src").trimmed();
        // An entry without a source is skipped. One whose source fileInside() does not resolve
        // stays, with an empty address and its caption.
        if (source.isEmpty())
            continue;
        const auto name = fileInside(folder, source);
        pictures.push_back({ name.isEmpty() ? QString() : fileAddress(name), image->childText(u"dida") });
    }
    return pictures;
}

} // namespace

GalleryView::GalleryView()
{
    once([] {
        skins::add<GalleryViewDefaultSkin>("GalleryViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "GalleryView", "GalleryViewDefaultSkin" } });
    });
}

void GalleryView::showData()
{
    galleryPlayer->dispose(); // of the gallery before
    // Worked out before the background starts, which then gets a copy of the path and nothing of
    // the window.
    const auto document = localFile(data()["source"].toText());
    _reading = std::make_shared<Owner>();
    inBackground(
        *_reading, [document] { return readGallery(document); },
        [this](
            std::vector<GalleryPlayer::Picture> pictures) { galleryPlayer->setData(std::move(pictures)); });
}

void GalleryView::dispose()
{
    _reading.reset();
    // The window can be disposed of while no skin has brought the player.
    if (galleryPlayer)
        galleryPlayer->dispose();
}

} // namespace engine
