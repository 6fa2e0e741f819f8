/*
 * Writes views as pages of a landscape A4 document, each with a caption above the picture. Call
 * newPage for each page and savePDF once at the end; the painter made for the first page serves
 * all of them.
 */
#include "engine/editors/ExportPdfUtil.h"

#include "runtime/looks/Theme.h"
#include "runtime/views/View.h"

#include <QPageLayout>

using namespace runtime;

namespace engine::editors {

constexpr int PointsPerInch = 72;
constexpr int Fineness = 10; // steps in a point, for places between two of them
constexpr double PictureTop = 30;
const QPointF CaptionPlace(35, 32); // of its base line, in the rim of the picture
constexpr double CaptionSize = 12;

namespace {

QSizeF roomForPicture()
{
    // A4 is 595 by 842 points; turned and less the 30 at the top, 842 by 565 remain.
    return QPageSize::size(QPageSize::A4, QPageSize::Point).transposed() - QSizeF(0, PictureTop);
}

} // namespace

ExportPdfUtil::ExportPdfUtil()
{
    _file.open(QIODevice::WriteOnly);
    _writer.setResolution(PointsPerInch * Fineness);
    _writer.setPageLayout({ QPageSize(QPageSize::A4), QPageLayout::Landscape, {} });
}

ExportPdfUtil::~ExportPdfUtil() = default;

void ExportPdfUtil::newPage(View& picture, const QString& caption)
{
    // The writer begins its first page with the painter, so only later pages are asked for.
    if (_painter)
        _writer.newPage();
    else
        _painter = std::make_unique<QPainter>(&_writer);
    // The scale below depends on the picture's size, which has to be up to date.
    picture.validateNow();

    const auto room = roomForPicture();
    // A picture of 1684 by 800 gives min(0.5, 0.71) = 0.5.
    const auto scale = std::min(room.width() / picture.width(), room.height() / picture.height());
    _painter->save();
    _painter->setRenderHint(QPainter::Antialiasing);
    _painter->scale(Fineness, Fineness);
    // Undone before the caption, which is thus measured in points and not in the picture's scale.
    _painter->save();
    _painter->translate(0, PictureTop);
    _painter->scale(scale, scale);
    picture.paintTree(*_painter);
    _painter->restore();
    const auto font = theme::font(CaptionSize);
    _painter->setFont(font);
    _painter->drawText(CaptionPlace,
        QFontMetricsF(font).elidedText(caption, Qt::ElideRight, room.width() - 2 * CaptionPlace.x()));
    _painter->restore();
}

QSizeF ExportPdfUtil::paperSize(QSizeF seen)
{
    const auto room = roomForPicture();
    // The longer side becomes the width, even for an upright view: 600 by 800 gives 800 by about
    // 537.
    const auto width = std::max(seen.width(), seen.height());
    return { width, width * room.height() / room.width() };
}

void ExportPdfUtil::savePDF()
{
    _painter.reset(); // writes the rest
    _file.close();
    dispatch(SAVE_READY_EVENT);
}

QString ExportPdfUtil::fileNameFor(const QString& title, const QString& untitled)
{
    auto name = title.simplified();
    for (auto& sign : name) {
        if (!sign.isPrint() || QStringView(u"/\\:*?\"<>|").contains(sign))
            sign = '-';
    }
    // A title of dots alone ends up empty and gets the untitled name.
    while (name.startsWith('.')) // would be hidden
        name.remove(0, 1);
    constexpr int Longest = 100;
    // Trimmed after the cut, which may fall just behind a space.
    return (name.isEmpty() ? untitled : name.left(Longest).trimmed()) + ".pdf";
}

} // namespace engine::editors
