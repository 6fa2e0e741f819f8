/*
 * Builds a small movie that runs after a press, written piece by piece through a MovieWriter.
 * livingMovie() paints each scene with QPainter on a MovieDevice, and the same device's writer
 * takes the sound, the button and the scripts, so the order of the calls is the order in the
 * movie. First comes a frame that waits, then the start of the sound, then the scenes, and at the
 * end a frame that leads back to the waiting one.
 */
#include "Scenes.h"

#include "Drawing.h"
#include "MovieDevice.h"
#include "Sound.h"

#include "runtime/movies/BitWriter.h"

#include <QPainter>

using namespace runtime::movies;

namespace samplebook {
namespace {

constexpr int FrameRate = 24;

// What scripts are made of; each ends with a zero.
const QByteArray Stop("\x07\x00", 2), Play("\x06\x00", 2);
// The lengths are given because the bytes hold zeros: taken as a plain C string, this one would
// end after its second byte.
const QByteArray StopAtTheStart("\x81\x02\x00\x00\x00\x07\x00", 7);

// A disc with a triangle, in the middle.
void paintPlaySign(QPainter& painter, const QRectF& scene)
{
    const double radius = scene.height() / 8;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(Qt::white, radius / 8));
    painter.setBrush(QColor(0x333333));
    painter.drawEllipse(scene.center(), radius, radius);
    painter.setPen(Qt::NoPen);
    painter.setBrush(Qt::white);
    // The corners are in units of the radius. In a scene 480 high the radius is 60, so they lie at
    // (-18, -27), (30, 0) and (-18, 27) from the centre, well inside the disc.
    const QPointF triangle[] = { { -0.3, -0.45 }, { 0.5, 0 }, { -0.3, 0.45 } };
    QPolygonF sign;
    for (const auto& corner : triangle)
        sign << scene.center() + corner * radius;
    painter.drawPolygon(sign);
}

// Covers everything with nothing; a press on it plays the movie.
void addButton(MovieWriter& movie, const QRectF& scene)
{
    QPainterPath area;
    area.addRect(scene);
    movie.fill(area, QColor(0, 0, 0, 0));
    // Has to be asked before nextId() below takes a number for the button.
    const int cover = movie.lastId();

    BitWriter button;
    const int id = movie.nextId();
    button.u16(id);
    button.u8(0); // no menu
    const QByteArray look = [&] {
        BitWriter state;
        state.u8(0b1111); // seen and pressed alike
        state.u16(cover);
        state.u16(1); // depth
        state.matrix({});
        state.u8(0); // no other colours
        state.u8(0); // no other looks
        return state.data();
    }();
    // The distance to the actions counts from this field itself, hence 2 more than the look: a
    // look of 8 bytes gives 10.
    button.u16(int(look.size()) + 2);
    button.bytes(look);
    button.u16(0); // the last action
    button.u16(0b100); // when it is pressed
    button.bytes(Play);
    movie.add(Tag::DefineButton2, button.data());
    movie.place(id);
}

int addSound(MovieWriter& movie, const Sound& sound)
{
    const auto samples = sound.bytes();
    BitWriter writer;
    const int id = movie.nextId();
    writer.u16(id);
    writer.u8(0x3a); // 22,050 plain samples of 16 bits a second
    // Counts samples, not bytes: a second of sound is 44,100 bytes and 22,050 samples.
    writer.u32(quint32(samples.size() / 2));
    writer.bytes(samples);
    movie.add(Tag::DefineSound, writer.data());
    return id;
}

void startSound(MovieWriter& movie, int id)
{
    BitWriter writer;
    writer.u16(id);
    writer.u8(0); // from its start to its end
    movie.add(Tag::StartSound, writer.data());
}

} // namespace

QByteArray livingMovie(const QString& text, const QString& drawings)
{
    const auto lines = text.split('\n');
    const auto head = lines[0].split(' ');
    const int width = head.value(0).toInt();
    const double seconds = head.value(2).toDouble();
    const auto shape = Drawing(drawings, lines.value(1)).size();
    // The first drawing decides the proportions for all scenes: with a width of 640, a drawing of
    // 400 by 300 gives a height of 480.
    const QRectF scene(0, 0, width, int(width * shape.height() / shape.width()));

    MovieDevice device(scene.size().toSize());
    auto& movie = device.writer();
    // Each line after the first is a scene, so three scenes of 4 seconds get 12 seconds of sound.
    // A missing name arrives empty and makes ofNature() throw.
    const int sound = addSound(movie, Sound::ofNature(head.value(1), seconds * double(lines.size() - 1)));
    const auto paint = [&](const QString& files, bool isWaiting) {
        QPainter painter(&device);
        Drawing(drawings, files).paint(painter, scene);
        if (isWaiting)
            paintPlaySign(painter, scene);
    };

    paint(lines.value(1), true);
    addButton(movie, scene);
    movie.add(Tag::DoAction, Stop);
    movie.endFrame(1);
    // Comes after the end of the waiting frame, so that the sound begins with the scenes and not
    // while the movie waits.
    startSound(movie, sound);
    // Starts with the first scene again, now without the play sign.
    for (const auto& line : lines.mid(1)) {
        paint(line, false);
        movie.endFrame(int(seconds * FrameRate));
    }
    movie.add(Tag::DoAction, StopAtTheStart);
    movie.endFrame(1);
    return movie.write();
}

} // namespace samplebook
