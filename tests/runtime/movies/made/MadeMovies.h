#pragma once

#include <QByteArray>

#include <functional>
#include <string>
#include <vector>

class QPainter;

namespace made {

// A small movie of 100 by 100 pixels, and the same painted by hand.
struct Movie {
    std::string name;
    QByteArray file;
    std::function<void(QPainter&)> paint;
};

const std::vector<Movie>& movies();

// A few hundred bytes that ask for more than any machine has.
QByteArray endlessSprites();
QByteArray hugePicture();
QByteArray endlessEdges();

} // namespace made
