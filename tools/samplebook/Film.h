#pragma once

#include "Sound.h"

#include <QRectF>

#include <vector>

namespace samplebook {

// A film of moves over drawings, while a voice tells what they show.
class Film {
public:
    // One shot a line: "drawings | x y width | x y width | text": where the camera begins and where it ends,
    // in the units of the drawing.
    Film(const QString& script, const QString& drawings);

    void save(const QString& mp4) const;

private:
    struct Shot {
        QString drawing;
        QRectF from;
        QRectF to;
        QString text;
        Sound voice;
    };

    QString _drawings; // folder
    std::vector<Shot> _shots;
};

} // namespace samplebook
