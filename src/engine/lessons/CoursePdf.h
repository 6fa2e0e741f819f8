#pragma once

#include "engine/editors/CloseAlert.h"
#include "engine/editors/ExportPdfUtil.h"
#include "engine/lessons/SlideDesk.h"
#include "runtime/events/FrameClock.h"

namespace engine::lessons {

// Covers a lesson while it becomes a PDF: a page for each slide, in the order in which they are played. A
// slide is printed as soon as all its pictures are there, or will never be.
class CoursePdf : public editors::CloseAlert {
public:
    CoursePdf(CourseData course, QSizeF slideSize); // as large as they are seen
    void start(); // on the stage; asks the host for each slide

    void setReturnData(const runtime::Value& answer) { _desk->setReturnData(answer); }
    const QByteArray& pdfBA() const { return _pdf.pdfBA(); } // complete once it says so

private:
    void openNext();
    void printWhenReady();
    void print();

    CourseData _course;
    int _position = 0; // of the slide that is read
    std::shared_ptr<SlideDesk> _desk = std::make_shared<SlideDesk>(); // unseen
    editors::ExportPdfUtil _pdf;
    runtime::Timer _patience{ [this] {
        print();
    } };
};

} // namespace engine::lessons
