/*
 * Steps a GalleryPlayer through twelve turns of a 200-photo gallery and reports two figures: how
 * many photos were not drawn in the frame right after the click, and the most that were decoded at
 * one time. photosIn() fills a temporary folder; main() then waits at every turn for the shown
 * photo, rests a second, counts the decoded ones and clicks on.
 */
#include "Floor.h"

#include "engine/media/gallery/GalleryPlayer.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>

using namespace runtime;

namespace {

constexpr int Photos = 200, Turns = 12;
constexpr QSize TwelveMegapixels(4000, 3000);

std::vector<engine::GalleryPlayer::Picture> photosIn(const QTemporaryDir& folder)
{
    QImage photo(TwelveMegapixels, QImage::Format_RGB32);
    for (int y = 0; y < photo.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(photo.scanLine(y));
        // Red runs up to 3999 * 2999 / 3000 = 3997, of which qRgb keeps the low eight bits, so it
        // wraps into bands. Green and blue end at 249.
        for (int x = 0; x < photo.width(); ++x)
            line[x] = qRgb(x * y / 3000, x / 16, y / 12);
    }
    photo.save(folder.filePath("photo.jpg"), nullptr, 85);

    std::vector<engine::GalleryPlayer::Picture> photos;
    for (int index = 0; index < Photos; ++index) {
        const auto file = folder.filePath(QString("%1.jpg").arg(index));
        // The JPEG is encoded and stored once; the links give it 200 addresses.
        QFile::link(folder.filePath("photo.jpg"), file);
        photos.push_back({ fileAddress(file), {} });
    }
    return photos;
}

void rest(int milliseconds)
{
    QElapsedTimer time;
    // Events are handled while the time passes; a plain sleep would hold them up.
    for (time.start(); time.elapsed() < milliseconds;)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
}

} // namespace

// Large photos, looked at for a second each.
int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    const QTemporaryDir folder;
    auto stage = Stage::create({ 2048, 1536 });
    stage->openWindow("Gallery");
    auto player = stage->content().make<engine::GalleryPlayer>();
    player->fillParent();
    stage->update();
    player->setData(photosIn(folder));
    stage->update();

    int late = 0;
    std::size_t most = 0;
    for (int turn = 0; turn < Turns; ++turn) {
        while (!player->loader->shown()->isDrawn())
            rest(10);
        rest(1000);
        std::size_t decoded = 0;
        for (const auto& place : player->loader->children())
            decoded += dynamic_cast<PictureView&>(*place).picture() != nullptr;
        most = std::max(most, decoded);
        stage->click(*player->nextButton);
        stage->showNow();
        late += !player->loader->shown()->isDrawn();
    }
    bench::report("photos of 12 megapixels that don't come in one frame, of 12", late, 0);
    bench::report("photos in memory, of a gallery of 200", double(most), 3);
}
