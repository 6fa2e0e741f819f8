/*
 * Replaces the recipes in a folder by what they describe, and folders named like archives by real
 * ones. followRecipes() goes through the files first: follow() picks a maker by the ending, which
 * writes its result beside the recipe, and then removes the recipe. Packing comes last, so that an
 * archive holds the finished files.
 */
#include "Recipes.h"

#include "Drawing.h"
#include "Files.h"
#include "Film.h"
#include "MovieDevice.h"
#include "Narration.h"
#include "Scenes.h"

#include <QDir>
#include <QDirIterator>
#include <QImage>
#include <QPainter>

#include <zip.h>

#include <stdexcept>

namespace samplebook {
namespace {

struct Recipe {
    QString file; // to make
    QString text;
    QString drawings; // folder
};

// The files of the drawing, then the width of the picture.
void makeDrawing(const Recipe& recipe)
{
    const Drawing drawing(recipe.drawings, recipe.text.section('\n', 0, 0));
    const int width = recipe.text.section('\n', 1, 1).toInt();
    if (!recipe.file.endsWith(".swf")) {
        if (!drawing.picture(width).save(recipe.file, nullptr, 85))
            throw std::runtime_error(qPrintable(recipe.file + ": can't be written"));
        return;
    }
    const QSize size(width, int(width * drawing.size().height() / drawing.size().width()));
    MovieDevice movie(size);
    QPainter painter(&movie);
    drawing.paint(painter, QRectF({}, size));
    // The painter must be done with the device before the movie is written from it.
    painter.end();
    writeFile(recipe.file, movie.write());
}

// The captions lie beside the sound.
void makeVoice(const Recipe& recipe)
{
    const Narration narration(recipe.text);
    narration.sound().saveMp3(recipe.file);
    writeFile(recipe.file.section('.', 0, -2) + ".xml", narration.captions());
}

void makeSound(const Recipe& recipe)
{
    Sound::ofNature(recipe.text.section(' ', 0, 0), recipe.text.section(' ', 1).toDouble())
        .saveMp3(recipe.file);
}

void makeFilm(const Recipe& recipe)
{
    Film(recipe.text, recipe.drawings).save(recipe.file);
}

void makeScenes(const Recipe& recipe)
{
    writeFile(recipe.file, livingMovie(recipe.text, recipe.drawings));
}

constexpr struct {
    const char* ending;
    void (*make)(const Recipe&);
} Kinds[] = {
    { ".drawing", makeDrawing },
    { ".voice", makeVoice },
    { ".sound", makeSound },
    { ".film", makeFilm },
    { ".scenes", makeScenes },
};

void follow(const QString& path, const QString& drawings)
{
    for (const auto& [ending, make] : Kinds) {
        if (path.endsWith(ending)) {
            // "a.swf.drawing" makes "a.swf", so the name before the recipe's ending also chooses
            // the format.
            make({ path.chopped(qsizetype(strlen(ending))), QString::fromUtf8(readFile(path)).trimmed(),
                drawings });
            // A maker that throws leaves its recipe in place.
            QFile::remove(path);
        }
    }
}

void pack(const QString& folder)
{
    const auto packed = folder + ".packed";
    auto* archive = zip_open(QFile::encodeName(packed), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    QDirIterator files(folder, QDir::Files, QDirIterator::Subdirectories);
    while (archive && files.hasNext()) {
        const auto path = files.next();
        // The file is just registered here and read by zip_close, so the folder must stay until
        // then.
        auto* source = zip_source_file(archive, QFile::encodeName(path), 0, -1);
        // An added source belongs to the archive; one that was refused is still ours to free.
        if (zip_file_add(archive, path.mid(folder.size() + 1).toUtf8(), source, ZIP_FL_ENC_UTF_8) < 0)
            zip_source_free(source);
    }
    if (!archive || zip_close(archive) != 0)
        throw std::runtime_error(qPrintable(folder + ": can't be packed"));
    // The archive was built beside the folder and can take its name once the folder is gone, as
    // rename doesn't replace what exists.
    QDir(folder).removeRecursively();
    QFile::rename(packed, folder);
}

QStringList entries(const QString& folder, QDir::Filters filters)
{
    // The list is complete before work begins, since following and packing change the folders that
    // the iterator walks through.
    QStringList paths;
    QDirIterator all(folder, filters | QDir::NoDotAndDotDot, QDirIterator::Subdirectories);
    while (all.hasNext())
        paths.append(all.next());
    return paths;
}

} // namespace

void followRecipes(const QString& folder, const QString& drawings)
{
    for (const auto& path : entries(folder, QDir::Files))
        follow(path, drawings);
    for (const auto& path : entries(folder, QDir::Dirs)) {
        if (path.endsWith(".zip"))
            pack(path);
    }
}

} // namespace samplebook
