/*
 * Makes films and sounds with ffmpeg, or files from given bytes, in a temporary folder and returns
 * their addresses. The files vanish with the object, so it must outlive their use. What cannot be
 * made throws.
 */
#pragma once

#include "runtime/system/FileAddress.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

namespace tests {

// Films and sounds that are made for a test.
class MediaFiles {
public:
    // Red for the first half of its time, blue for the second, with a tone.
    QString film(double seconds, const QString& name = "film.mp4", const QString& size = "160x120")
    {
        // Each colour lasts half the time: 4 seconds give 2 of red and 2 of blue, joined to match
        // the 4 of the tone.
        const auto half = ":s=" + size + ":r=25:d=" + QString::number(seconds / 2);
        return make(name,
            { "-f", "lavfi", "-i", "color=red" + half + "[a];color=blue" + half + "[b];[a][b]concat", "-f",
                "lavfi", "-i", "sine=440:d=" + QString::number(seconds), "-pix_fmt", "yuv420p" });
    }
    QString sound(double seconds, const QString& name = "sound.mp3", const QStringList& options = {})
    {
        // The options follow the input, so ffmpeg applies them to the output file.
        return make(
            name, QStringList{ "-f", "lavfi", "-i", "sine=440:d=" + QString::number(seconds) } + options);
    }
    QString write(const QString& name, const QByteArray& bytes)
    {
        QFile file(_folder.filePath(name));
        if (!file.open(QFile::WriteOnly) || file.write(bytes) != bytes.size())
            throw std::runtime_error("no " + name.toStdString());
        return runtime::fileAddress(file.fileName());
    }
    QString address(const QString& name) const { return runtime::fileAddress(_folder.filePath(name)); }

private:
    QString make(const QString& name, QStringList arguments)
    {
        const auto file = _folder.filePath(name);
        arguments << file;
        // Waits until ffmpeg ends. With "-y" a name can be made again, replacing the earlier file.
        if (QProcess::execute("ffmpeg", QStringList{ "-v", "error", "-y" } + arguments) != 0)
            throw std::runtime_error("ffmpeg made no " + name.toStdString());
        return runtime::fileAddress(file);
    }

    QTemporaryDir _folder;
};

} // namespace tests
