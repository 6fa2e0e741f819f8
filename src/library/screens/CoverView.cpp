#include "library/screens/CoverView.h"

#include "library/Covers.h"
#include "runtime/looks/Theme.h"

#include <QPainter>
#include <QUrl>

using namespace runtime;

namespace library {
namespace {

constexpr QSizeF BlankShape{ 3, 4 };
constexpr double FadedOpacity = 0.57;

// What lies beneath is pale as well, so that the shadow needs no colours that shine through: those take
// many times as long.
void drawShadow(QPainter& painter, const QRectF& area)
{
    for (const auto& [reach, color] :
        { std::pair(4.5, 0xDEDEDE), std::pair(3.0, 0xCECECE), std::pair(1.5, 0xC0C0C0) })
        painter.fillRect(area.translated(reach, reach), theme::rgb(QRgb(color)));
}

} // namespace

CoverView::CoverView()
{
    listen(picture::Complete, this, &CoverView::loaded);
    listen(picture::Error, this, &CoverView::missing);
    Covers::arrivals().listen(Covers::ARRIVED, this, &CoverView::onArrival);
}

void CoverView::setCover(const QString& image, const QString& title)
{
    _title = title;
    if (std::exchange(_image, image) == image && picture())
        return;
    _isMissing = false;
    load();
}

void CoverView::setFaded(bool faded)
{
    if (std::exchange(_isFaded, faded) != faded)
        redraw();
}

void CoverView::load()
{
    const auto address = Covers::addressOf(_image);
    // One that is on its way is announced when it arrives.
    setSource(QUrl(address).isLocalFile() ? address : QString());
}

void CoverView::onArrival(const Event& event)
{
    if (event.info().toText() != _image || isLoaded())
        return;
    load();
    if (!source().isTruthy())
        missing();
}

void CoverView::loaded()
{
    dispatch(LOADED);
}

void CoverView::missing()
{
    _isMissing = true;
    redraw();
    dispatch(LOADED);
}

// ---- Looks

QRectF CoverView::coverArea() const
{
    return picture() ? pictureArea() : areaOf(BlankShape);
}

void CoverView::draw(QPainter& painter)
{
    drawFramed(painter, [&] { PictureView::draw(painter); });
}

void CoverView::drawStill(QPainter& painter)
{
    drawFramed(painter, [&] { PictureView::drawStill(painter); });
}

void CoverView::drawFramed(QPainter& painter, const std::function<void()>& drawPicture) const
{
    const auto area = coverArea();
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing, false); // whole pixels are many times as fast
    drawShadow(painter, area);
    painter.fillRect(area, theme::Paper);
    painter.restore();

    painter.save();
    if (_isFaded)
        painter.setOpacity(FadedOpacity);
    if (_isMissing || _image.isEmpty())
        drawTitle(painter, area);
    drawPicture();
    painter.restore();
    painter.setPen(QPen(QColor(0, 0, 0, 40), 1));
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(area);
}

void CoverView::drawTitle(QPainter& painter, const QRectF& area) const
{
    painter.setFont(theme::font(area.width() / 10, QFont::Bold));
    painter.setPen(theme::SecondaryText);
    const auto margin = area.width() / 10;
    painter.drawText(area.adjusted(margin, margin, -margin, -margin), Qt::TextWordWrap, _title);
}

} // namespace library
