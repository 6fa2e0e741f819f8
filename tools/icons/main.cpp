/*
 * Draws pictograms into the data folder named by the first argument: a black and a white movie for
 * each learning type, then PNG pictures with sizes and colours of their own. Two tables pair the
 * places of the files with the names of pictograms. An exception ends the run with its message and
 * status 1, while the files written before it stay.
 */
#include "samplebook/Files.h"
#include "samplebook/MovieDevice.h"

#include "runtime/looks/Pictogram.h"

#include <QBuffer>
#include <QGuiApplication>
#include <QImage>
#include <QPainter>

#include <cstdio>
#include <exception>

// Draws the icons among the application's data files from the one family of pictograms.
namespace {

constexpr QSize IconSize(48, 48);

// By the codes of the learning types; "hidden_link" is a link that only teachers see.
constexpr struct {
    // The end of the folder's name, after "Tov_learning_types_".
    const char* code;
    const char* pictogram;
} Icons[] = {
    { "exe", "exercise" },
    { "audio", "sound" },
    { "video", "video" },
    { "animation", "animation" },
    { "zoom", "capture" },
    { "link", "link" },
    { "hidden_link", "linkHidden" },
    { "lesson", "lesson" },
    { "simulation", "simulation" },
    { "cmap", "map" },
    { "logiciel", "software" },
    { "carte", "atlas" },
    { "followtext", "karaoke" },
    { "external", "file" },
    { "img", "image" },
    { "link_web", "web" },
    { "text", "document" },
    { "ggb", "geometry" },
    { "karaoke", "microphone" },
    { "collection", "collection" },
};

constexpr struct {
    const char* file;
    const char* pictogram;
    QSize size;
    QRgb color;
    // Zero means a transparent ground, and also lets the pictogram fill the height.
    QRgb ground;
} Pictures[] = {
    { "resources/Tov_learning_types_collection/collection_thumb.png", "collection", { 96, 72 }, 0xff666666,
        0xffeeeeee },
    { "resources/Tov_learning_types_collection/collection_preview.png", "collection", { 480, 360 },
        0xff666666, 0xffeeeeee },
    { "resources/radio-college.png", "microphone", { 160, 160 }, 0xffffffff,
        0xffe5005b }, // an archive's logo
    { "assets/img/risposte_ok.png", "check", { 32, 32 }, 0xff2e9e4f, 0 },
    { "assets/img/risposte_no.png", "close", { 32, 32 }, 0xffd0342c, 0 },
    { "assets/img/risposte-mancanti.png", "warning", { 32, 32 }, 0xffff9c00, 0 },
};

QByteArray icon(const char* pictogram, QColor color)
{
    samplebook::MovieDevice movie(IconSize);
    QPainter painter(&movie);
    runtime::pictogram::draw(painter, pictogram, QRect({}, IconSize), color);
    // The painter finishes before the movie's bytes are taken.
    painter.end();
    return movie.write();
}

QByteArray picture(const char* pictogram, QSize size, QRgb color, QRgb ground)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    // fromRgba keeps the alpha value; a QColor made directly from the number would be opaque,
    // turning a ground of 0 black.
    image.fill(QColor::fromRgba(ground));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    // On a coloured ground the pictogram takes half the height and is centred: 480 by 360 gives a
    // side of 180 at (150, 90). Without a ground, 32 by 32 gives 32 at (0, 0).
    const int side = ground ? size.height() / 2 : size.height();
    const QRect area((size.width() - side) / 2, (size.height() - side) / 2, side, side);
    runtime::pictogram::draw(painter, pictogram, area, QColor::fromRgba(color));
    painter.end();

    QBuffer bytes;
    image.save(&bytes, "png");
    return bytes.data();
}

} // namespace

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    const auto folder = application.arguments().value(1) + '/';
    try {
        for (const auto& [code, pictogram] : Icons) {
            const auto place = folder + "resources/Tov_learning_types_" + code;
            samplebook::writeFile(place + "/black.swf", icon(pictogram, Qt::black));
            samplebook::writeFile(place + "/white.swf", icon(pictogram, Qt::white));
        }
        for (const auto& [file, pictogram, size, color, ground] : Pictures)
            samplebook::writeFile(folder + file, picture(pictogram, size, color, ground));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
