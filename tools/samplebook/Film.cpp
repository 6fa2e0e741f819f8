/*
 * Makes a film from a script of shots. The constructor parses each line and creates its speech at
 * once, because the length of the voice decides how long the shot lasts. save() joins the voices
 * into one sound file, then paints frame after frame and pipes them raw into ffmpeg, which
 * combines both into the MP4.
 */
#include "Film.h"

#include "BookText.h"
#include "Drawing.h"
#include "Paragraph.h"
#include "Program.h"

#include <QImage>
#include <QPainter>
#include <QTemporaryDir>

#include <stdexcept>

namespace samplebook {
namespace {

constexpr QSize FrameSize(640, 360);
constexpr int FramesASecond = 20;
constexpr double Pause = 0.7; // after each text, in seconds
constexpr int DrawingWidth = 2200; // sharp enough to come close

// Only the width is given; the height follows from the shape of the frame, so 320 units wide means
// 180 high.
QRectF cameraAt(const QString& text)
{
    const auto numbers = text.simplified().split(' ');
    if (numbers.size() != 3)
        throw std::runtime_error(qPrintable(text + ": a camera stands at \"x y width\""));
    const qreal width = numbers[2].toDouble();
    return { numbers[0].toDouble(), numbers[1].toDouble(), width,
        width * FrameSize.height() / FrameSize.width() };
}

// Slow at both ends.
QRectF between(const QRectF& from, const QRectF& to, double part)
{
    // With part from 0 to 1, a quarter of the time covers about 0.16 of the way, and half the time
    // covers half.
    part = part * part * (3 - 2 * part);
    const auto mix = [part](qreal one, qreal other) {
        return one + (other - one) * part;
    };
    return { mix(from.x(), to.x()), mix(from.y(), to.y()), mix(from.width(), to.width()),
        mix(from.height(), to.height()) };
}

void paintText(QPainter& painter, const Paragraph& text)
{
    constexpr qreal Padding = 10;
    const qreal height = text.height() + 2 * Padding;
    painter.fillRect(QRectF(0, FrameSize.height() - height, FrameSize.width(), height), QColor(0, 0, 0, 150));
    // The 30 pixels on the left match the text width in save(), which is 60 less than the frame.
    text.paint(painter, { 30, FrameSize.height() - height + Padding });
}

} // namespace

Film::Film(const QString& script, const QString& drawings)
    : _drawings(drawings)
{
    for (const auto& line : script.split('\n', Qt::SkipEmptyParts)) {
        const auto parts = line.split(" | ");
        if (parts.size() != 4)
            throw std::runtime_error(qPrintable(line + ": a shot has four parts"));
        _shots.push_back({ .drawing = parts[0],
            .from = cameraAt(parts[1]),
            .to = cameraAt(parts[2]),
            .text = withFixedSpaces(parts[3].trimmed()),
            .voice = Sound::speech(parts[3], 0) });
        // The pause belongs to the voice, so the camera keeps moving through it.
        _shots.back().voice.append(Sound::silence(Pause));
    }
}

void Film::save(const QString& mp4) const
{
    Sound voice;
    for (const auto& shot : _shots)
        voice.append(shot.voice);
    // Holds the sound file until save() ends, and is then removed with it.
    QTemporaryDir folder;
    const auto wav = folder.filePath("voice.wav");
    voice.saveWav(wav);

    const auto feed = [this](QIODevice& input) {
        QImage frame(FrameSize, QImage::Format_RGB32);
        for (const auto& shot : _shots) {
            const Drawing drawing(_drawings, shot.drawing);
            const auto picture = drawing.picture(DrawingWidth);
            // Cameras stand in units of the drawing, the picture has pixels: a drawing 1100 units
            // wide has scale 2, and x 100 lies at pixel 200.
            const qreal scale = DrawingWidth / drawing.size().width();
            const Paragraph text(shot.text,
                { .size = 17, .weight = QFont::Medium, .color = Qt::white, .alignment = Qt::AlignHCenter },
                FrameSize.width() - 60);
            // Rounded down: 3.12 seconds give 62 frames.
            const int frames = int(shot.voice.seconds() * FramesASecond);
            for (int i = 0; i < frames; ++i) {
                const auto camera = between(shot.from, shot.to, double(i) / frames);
                QPainter painter(&frame);
                painter.setRenderHint(QPainter::SmoothPixmapTransform);
                painter.drawImage(
                    QRectF({}, FrameSize), picture, { camera.topLeft() * scale, camera.size() * scale });
                paintText(painter, text);
                painter.end();
                // The rows have no padding, as each pixel takes four bytes: a frame is 640 x 360 x
                // 4 = 921600 bytes. On little-endian machines they lie in the order blue, green,
                // red, filler, which ffmpeg is told as bgra.
                input.write(reinterpret_cast<const char*>(frame.constBits()), frame.sizeInBytes());
                input.waitForBytesWritten(-1); // or all frames would wait in memory
            }
        }
    };
    // Raw frames carry no header, so size, pixel format and rate must stand before the first
    // input, "-", which is the piped stream. The sound file is the second input.
    runProgram("ffmpeg",
        { "-v", "error", "-y", "-f", "rawvideo", "-pix_fmt", "bgra", "-s",
            QString("%1x%2").arg(FrameSize.width()).arg(FrameSize.height()), "-r",
            QString::number(FramesASecond), "-i", "-", "-i", wav, "-c:v", "libx264", "-preset", "veryfast",
            "-crf", "26", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "64k", "-movflags", "+faststart",
            mp4 },
        feed);
}

} // namespace samplebook
