/*
 * Prints a lesson slide by slide on a hidden desk. Opening a slide starts a wait; READY or the end
 * of that wait leads to print, which adds the page, closes the slide and opens the next. The first
 * position without a slide ends the chain and saves the PDF, so positions must have no gaps.
 */
#include "engine/lessons/CoursePdf.h"

#include "engine/editors/EditorEvent.h"

using namespace runtime;

namespace engine::lessons {

using editors::EditorEvent;

CoursePdf::CoursePdf(CourseData course, QSizeF slideSize)
    : _course(std::move(course))
{
    insert(0, _desk);
    _desk->resizeTo(editors::ExportPdfUtil::paperSize(slideSize));
    _desk->setVisible(false);
    _desk->listen(EditorEvent::READY, this, [this] { callLater([this] { printWhenReady(); }); });
}

void CoursePdf::start()
{
    openNext();
}

void CoursePdf::openNext()
{
    const auto* slide = _course.getSlideDataByPosition(++_position);
    if (!slide) {
        _pdf.savePDF();
        return setReady();
    }
    constexpr std::chrono::seconds Longest{ 10 }; // for pictures that neither come nor fail
    _patience.start(Longest);
    _desk->open(*slide, editors::displayMode::View);
}

void CoursePdf::printWhenReady()
{
    // Looked at again because the call comes later: by then the slide may be closed, or another
    // one open.
    if (!_desk->slideId().isNull() && _desk->isReady())
        print();
}

void CoursePdf::print()
{
    // Otherwise the wait could end after the last slide, when _position leads to none.
    _patience.stop();
    const auto* slide = _course.getSlideDataByPosition(_position);
    _desk->validateNow(); // all of it has its size
    _pdf.newPage(_desk->paper(), _course.title + ": " + slide->title);
    setProgressLabel(QString("Export : %1 sur %2").arg(_position).arg(_course.slides.size()));
    _desk->close();
    openNext();
}

} // namespace engine::lessons
