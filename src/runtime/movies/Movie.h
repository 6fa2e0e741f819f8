#pragma once

#include <QByteArray>
#include <QSizeF>

#include <memory>

class QPainter;
class QString;

namespace runtime::movies {

class Group;

// The first frame of a vector movie that shows anything. Reading never runs, plays or fetches what the
// file names.
class Movie {
public:
    // Null with a reason when the bytes are no movie; what is damaged or unknown inside one is left out.
    static std::shared_ptr<const Movie> read(const QByteArray& bytes, QString* error = nullptr);
    static bool isMovie(QByteArrayView bytes);
    static bool isLiving(const QByteArray& bytes); // it moves, sounds, runs scripts or answers presses

    Movie(QSizeF size, std::shared_ptr<const Group> frame, qsizetype bytes);

    QSizeF size() const { return _size; } // declared, in pixels
    qsizetype bytes() const { return _bytes; } // of memory, at most
    void draw(QPainter& painter) const; // in pixels of the movie, within its size; safe from any thread

private:
    QSizeF _size;
    std::shared_ptr<const Group> _frame;
    qsizetype _bytes;
};

} // namespace runtime::movies
