/*
 * Measures how a lesson of 20 slides with ten photos each turns its pages and exports itself, set
 * against decoding and drawing the same photos with a bare QPainter. Classroom plays the host: the
 * editor asks through REQUEST_DATA, and answer() returns slide documents and photo files from
 * memory through setReturnData(). The number slide * Photos + photo, counted from zero, ties the
 * documents, the stored files and read() together. benchTurning() counts the slides it passes by
 * itself and so relies on a lesson that still shows its first one.
 */
#include "Burden.h"
#include "Floor.h"

#include "engine/editors/EditorEvent.h"
#include "engine/lessons/CoursePrj.h"
#include "engine/slides/SlideData.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QRandomGenerator>

using namespace runtime;
using engine::editors::EditorEvent;
using engine::lessons::CoursePrj;

namespace {

constexpr QSize Screen(2048, 1536);
constexpr int Slides = 20, Photos = 10; // on each of them
// In seconds. Times are divided by it to be reported in frames.
constexpr double Frame = 0.016;

// A landscape that no two photos share, as a tablet takes it.
QByteArray photo(quint32 seed)
{
    QRandomGenerator random(seed);
    QImage image(1600, 1200, QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient sky(0, 0, 0, 1200);
    // 37 and 360 share no divisor, so the 200 seeds give 200 different hues: seed 1 gives 37, seed
    // 10 gives 370 % 360 = 10.
    sky.setColorAt(0, QColor::fromHsv(int(seed * 37 % 360), 120, 230));
    sky.setColorAt(1, Qt::white);
    painter.fillRect(image.rect(), sky);
    for (int i = 0; i < 400; ++i) {
        painter.setBrush(QColor::fromRgb(random.generate()));
        painter.drawEllipse(QPoint(random.bounded(1600), random.bounded(1200)), random.bounded(60), 30);
    }
    // The painter lives until the function returns, so it is ended by hand before the image is
    // encoded.
    painter.end();
    QByteArray file;
    QBuffer buffer(&file);
    image.save(&buffer, "JPG", 85);
    return file;
}

QRectF placeOf(int photo)
{
    // Five in a row, in two rows: photo 7 is in column 2 of row 1, at 820, 680. 380 by 285 has the
    // 4:3 of the photos, which are therefore not distorted.
    return { 20.0 + photo % 5 * 400, 30.0 + photo / 5 * 650, 380, 285 };
}

// A lesson whose host has all at hand.
class Classroom {
public:
    Classroom()
    {
        for (quint32 seed = 0; seed < Slides * Photos; ++seed)
            _photos.push_back(photo(seed));
        _stage->openWindow("Lesson");
        _editor->fillParent();
        // Listens before the course is handed over below, so that no request made while the lesson
        // opens is missed.
        _editor->listen(
            EditorEvent::REQUEST_DATA, _stage.get(), [this](Event& event) { answer(event.info()); });
        _stage->showNow();
        QString slides;
        for (int slide = 1; slide <= Slides; ++slide)
            slides += QString("<slide><position>%1</position><id>%1</id><type>TYPE_SIMPLE</type></slide>")
                          .arg(slide);
        _editor->setReturnData(Value::object({ { "cmd", CoursePrj::CMD_COURSE_DATA },
            { "xmlData", XmlNode::parse("<lesson><slides>" + slides + "</slides></lesson>") } }));
        _editor->workSpace()->setDisplayMode(engine::editors::displayMode::View);
        // The first turn is reported as one to a slide read ahead, which needs this time to be
        // read.
        bench::rest(2);
    }

    CoursePrj& editor() { return *_editor; }
    QImage read(int slide, int photo) const
    {
        // Decodes the file again at each call, so that a floor made with it pays for reading as
        // well as for drawing. Both numbers count from zero.
        return QImage::fromData(_photos[std::size_t(slide * Photos + photo)]);
    }
    // Seconds from the tap until all pictures of the next slide are seen.
    double turn(const char* button)
    {
        QElapsedTimer clock;
        clock.start();
        _stage->click(*_editor->find(button));
        // Events run once before the first look, since the old slide, with its pictures all drawn,
        // could otherwise pass for the new one.
        do
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        while (!isSeen(*_editor));
        _stage->showNow();
        return double(clock.nsecsElapsed()) / 1e9;
    }

private:
    void answer(Value command)
    {
        // The request is copied and the data added to it, so the editor gets its own cmd and ids
        // back with the answer.
        auto answer = command.deepCopy();
        if (command["cmd"] == Value(CoursePrj::CMD_SLIDE_DATA)) {
            // Slide ids count from 1, documents from 0: slide 3 gets document 2, which holds the
            // photos 20 to 29.
            answer.set("xmlData", document(command["slideId"].toInt() - 1));
        } else {
            // Any other command is taken to ask for a picture, with an id that is its index in
            // _photos.
            const auto id = command["resourceId"].toInt();
            answer.set("resourceData",
                Value::object({ { "id", id }, { "type", 3 }, { "previewUrl", _photos[std::size_t(id)] } }));
        }
        _editor->setReturnData(answer);
    }
    static XmlNode::Ptr document(int slide)
    {
        engine::slides::SlideData data;
        for (int photo = 0; photo < Photos; ++photo) {
            engine::slides::NodeData node;
            node.id = QString::number(photo);
            const auto place = placeOf(photo);
            node.x = place.x();
            node.y = place.y();
            node.width = place.width();
            node.height = place.height();
            node.title = "Photo " + node.id;
            // node.id counts within the slide, media.id through the whole lesson: photo 4 of slide
            // 2 has the ids 4 and 24.
            node.media.id = QString::number(slide * Photos + photo);
            data.items.push_back(node);
        }
        return data.getXml();
    }
    // Looks through the whole tree, where one visible picture not yet drawn is enough for a no. A
    // hidden view counts as seen with all that it holds, or turn() could wait for pictures that
    // nobody draws.
    static bool isSeen(const View& view)
    {
        if (!view.isVisible())
            return true;
        const auto* picture = dynamic_cast<const PictureView*>(&view);
        if (picture && !picture->isDrawn())
            return false;
        const auto& children = view.children();
        return std::all_of(
            children.begin(), children.end(), [](const auto& child) { return isSeen(*child); });
    }

    std::vector<QByteArray> _photos;
    // Must stay above _editor, which is made from it: members are initialised in the order of
    // their declaration.
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    std::shared_ptr<CoursePrj> _editor = _stage->content().make<CoursePrj>();
};

void draw(const Classroom& room, int slide, QPainter& painter)
{
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    for (int photo = 0; photo < Photos; ++photo)
        painter.drawImage(placeOf(photo), room.read(slide, photo));
}

double secondsOf(const std::function<void()>& work)
{
    QElapsedTimer clock;
    clock.start();
    work();
    return double(clock.nsecsElapsed()) / 1e9;
}

void benchTurning(Classroom& room)
{
    std::vector<double> fresh, ahead;
    // Each round turns two pages. With slide = 1 the lesson goes from index 0 to 1, read during
    // the rest, and then on to index 2, which is the one that the floor draws. Seven rounds end at
    // index 14, well within the 20 slides.
    for (int slide = 1; slide < 15; slide += 2) {
        ahead.push_back(room.turn("playRightBtn") / Frame); // the next slide was read meanwhile
        const auto floor = secondsOf([&] {
            QImage place(Screen, QImage::Format_ARGB32_Premultiplied);
            QPainter painter(&place);
            draw(room, slide + 1, painter);
        });
        // A turn of 0.13 s with a floor of 0.05 s makes 0.08 / 0.016 = 5 frames.
        fresh.push_back((room.turn("playRightBtn") - floor) / Frame); // and this one wasn't
        bench::rest(1.5);
    }
    bench::report("a slide with ten photos: frames beyond reading and drawing them", bench::median(fresh), 5);
    bench::report("a slide read ahead: frames until it is there", bench::median(ahead), 4);
}

void benchExport(Classroom& room)
{
    double page = 0;
    const auto floor = secondsOf([&] {
        QByteArray file;
        QBuffer buffer(&file);
        buffer.open(QIODevice::WriteOnly);
        QPdfWriter writer(&buffer);
        writer.setPageLayout({ QPageSize(QPageSize::A4), QPageLayout::Landscape, {} });
        writer.setResolution(200);
        QPainter painter(&writer);
        // Scaled by the width in both directions, so that the photos keep their shape on paper.
        painter.scale(double(writer.width()) / Screen.width(), double(writer.width()) / Screen.width());
        for (int slide = 0; slide < Slides; ++slide) {
            if (slide > 0)
                writer.newPage();
            // Keeps the slowest page, against which the longest wait is held below.
            page = std::max(page, secondsOf([&] { draw(room, slide, painter); }));
        }
    });
    bench::Burden burden;
    const auto time = secondsOf([&] {
        room.editor().exportPdf();
        // The end of the export is told by confirmBtn turning up. Until then the events have to be
        // run from here.
        while (!room.editor().find("confirmBtn"))
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    });
    bench::report("exporting 20 slides: reading, drawing and writing them once", time / floor, 1.5);
    // longestWait() is in frames, so Frame turns it into seconds like page: 10 frames against a
    // page of 0.16 s give 1.
    bench::report(
        "the longest frame meanwhile, in drawings of a page", burden.longestWait() * Frame / page, 1.5);
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    Classroom room;
    benchTurning(room);
    benchExport(room);
}
