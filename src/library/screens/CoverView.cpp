/*
 * Draws a book's cover with shadow, paper and border, or its title while there is no picture.
 * setCover() takes the name and load() asks Covers for its address, which becomes the source only
 * if it is a local file. Otherwise the view waits for Covers to announce the picture as arrived,
 * which loads again, or as missing. A loaded picture and a missing one both end in LOADED.
 */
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
    // From the farthest and palest to the nearest and darkest: each rectangle covers the one
    // before except for a rim 1.5 wide.
    for (const auto& [reach, color] :
        { std::pair(4.5, 0xDEDEDE), std::pair(3.0, 0xCECECE), std::pair(1.5, 0xC0C0C0) })
        painter.fillRect(area.translated(reach, reach), theme::rgb(QRgb(color)));
}

} // namespace

CoverView::CoverView()
{
    listen(picture::Complete, this, &CoverView::loaded);
    listen(picture::Error, this, &CoverView::missing);
    const auto onEnd = [this](EventType end, void (CoverView::*act)()) {
        Covers::arrivals().listen(end, this, [this, act](Event& event) {
            // Covers announces the pictures of all books, so each view picks out its own name, and
            // ignores it once it has a picture.
            if (event.info().toText() == _image && !picture())
                (this->*act)();
        });
    };
    onEnd(Covers::ARRIVED, &CoverView::load);
    onEnd(Covers::MISSING, &CoverView::missing);
}

void CoverView::setCover(const QString& image, const QString& title)
{
    if (std::exchange(_title, title) != title)
        redraw();
    // The same name is loaded again as long as there is no picture, so a repeated call tries a
    // missing cover once more.
    if (std::exchange(_image, image) == image && picture())
        return;
    load();
}

void CoverView::setFaded(bool faded)
{
    if (std::exchange(_isFaded, faded) != faded)
        redraw();
}

void CoverView::load()
{
    _isMissing = false;
    const auto address = Covers::addressOf(_image);
    // One that is on its way is announced when it arrives.
    setSource(QUrl(address).isLocalFile() ? address : QString());
}

void CoverView::loaded()
{
    dispatch(LOADED);
}

void CoverView::missing()
{
    _isMissing = true;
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

void CoverView::drawFramed(QPainter& painter, const std::function<void()>& drawPicture)
{
    const auto area = coverArea();
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing, false); // whole pixels are many times as fast
    drawShadow(painter, area);
    painter.fillRect(area, theme::Paper);
    painter.restore();

    painter.save();
    if (!picture())
        drawTitle(painter, area); // nothing else names the book: it stays dark
    // Set after the title and undone by restore(), so that the border below keeps its full
    // strength.
    if (_isFaded)
        painter.setOpacity(FadedOpacity);
    drawPicture();
    painter.restore();
    painter.setPen(QPen(QColor(0, 0, 0, 40), 1));
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(area);
}

void CoverView::drawTitle(QPainter& painter, const QRectF& area)
{
    const auto margin = area.width() / 10;
    const auto page = area.adjusted(margin, margin, -margin, -margin);
    const auto font = theme::font(margin, QFont::Bold);
    // As many whole lines as fit, but at least one. A cover of 150 by 200 has a margin of 15 and a
    // page 170 high; a line spacing of 18 then gives 9 lines.
    const auto lines = int(page.height() / QFontMetricsF(font).lineSpacing());
    _titleLines.set(_title, { .font = font, .maxLines = std::max(1, lines) });
    _titleLines.draw(painter, page, theme::SecondaryText);
}

} // namespace library
