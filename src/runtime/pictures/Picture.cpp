/*
 * Tells from the first look at the bytes which kind of picture they hold and passes them to the
 * reader of that kind. A vector movie is wrapped here, so that it draws like the others.
 */
#include "runtime/pictures/Picture.h"

#include "runtime/movies/Movie.h"
#include "runtime/pictures/BitmapPicture.h"
#include "runtime/pictures/SvgPicture.h"
#include "runtime/views/Blending.h"

#include <QPaintEngine>

namespace runtime {
namespace {

// Keeps the default play(), so a surface takes a movie for a picture that stands still.
class MoviePicture : public Picture {
public:
    explicit MoviePicture(std::shared_ptr<const movies::Movie> movie)
        : _movie(std::move(movie))
    {
    }
    QSizeF size() const override { return _movie->size(); }
    void draw(QPainter& painter) const override
    {
        // In a PDF, Qt makes colours opaque that grow clear.
        if (painter.paintEngine()->type() == QPaintEngine::Pdf)
            paintInPixels(painter, QRectF({}, size()), 300, [this](QPainter& inner) { _movie->draw(inner); });
        else
            _movie->draw(painter);
    }
    qsizetype bytes() const override { return _movie->bytes(); }

private:
    std::shared_ptr<const movies::Movie> _movie;
};

Picture::Ptr readMovie(const QByteArray& bytes, QString* error)
{
    const auto movie = movies::Movie::read(bytes, error);
    return movie ? std::make_shared<MoviePicture>(movie) : nullptr;
}

} // namespace

Picture::Ptr Picture::read(const QByteArray& bytes, QString* error, qint64 mostPixels)
{
    QString ignored;
    // The readers write their reason without asking whether the caller wants one.
    auto* reason = error ? error : &ignored;
    // Only this kind is made of pixels, so the limit goes no further.
    if (BitmapPicture::formatOf(bytes))
        return BitmapPicture::read(bytes, reason, mostPixels);
    if (movies::Movie::isMovie(bytes))
        return readMovie(bytes, reason);
    if (SvgPicture::isSvg(bytes))
        return SvgPicture::read(bytes, reason);
    *reason = "no picture of a known kind";
    return nullptr;
}

} // namespace runtime
