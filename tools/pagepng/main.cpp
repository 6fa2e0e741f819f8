/*
 * Draws one page file as a picture from the command line. main() parses the file with
 * Picture::read(), drawn() paints the result on a white image, and the ending of the target name
 * picks the format when the image is saved. A failure at any of these steps goes through fail(),
 * whose result is the exit code 1.
 */
#include "runtime/pictures/Picture.h"

#include <QFile>
#include <QGuiApplication>
#include <QImage>
#include <QPainter>

#include <cstdio>

using runtime::Picture;

namespace {

const char* const Usage = "pagepng FILE PICTURE.png [WIDTH]   draws a page file as a picture\n";

int fail(const QString& text)
{
    std::fputs(qUtf8Printable(text), stderr);
    return 1;
}

// The height follows the page's proportions: a page of 800 x 600 at width 400 has scale 0.5 and
// becomes 400 x 300. A size that holds no pixels gives a null image, which main() reports when
// saving fails.
QImage drawn(const Picture& page, double width)
{
    const auto scale = width / page.size().width();
    QImage picture((page.size() * scale).toSize(), QImage::Format_RGB32);
    if (picture.isNull())
        return picture;
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.scale(scale, scale);
    page.draw(painter);
    return picture;
}

} // namespace

int main(int argc, char** argv)
{
    // Must be set before the application object exists, because its constructor loads the platform
    // plugin. A value from the caller stays in force.
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    const auto arguments = application.arguments();
    if (arguments.size() != 3 && arguments.size() != 4)
        return fail(Usage);

    QFile file(arguments[1]);
    if (!file.open(QIODevice::ReadOnly))
        return fail(arguments[1] + ": " + file.errorString() + '\n');
    QString error;
    const auto page = Picture::read(file.readAll(), &error);
    if (!page)
        return fail(arguments[1] + ": " + error + '\n');

    // toInt() gives 0 for words that aren't numbers, so these end at the usage text too.
    const auto width = arguments.size() == 4 ? arguments[3].toInt() : page->size().width();
    if (width < 1)
        return fail(Usage);
    if (!drawn(*page, width).save(arguments[2]))
        return fail(arguments[2] + ": this picture can't be written\n");
    return 0;
}
