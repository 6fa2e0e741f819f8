/*
 * Reads a vector movie into one still group of figures and draws that. read() unpacks the body,
 * takes the stage from its beginning and lets firstFrame() pass the tags to a dictionary and a
 * display list until a frame shows something; what costs too much is refused. isLiving() walks the
 * same tags but builds nothing. Stage and figures are measured in twips, which draw() turns into
 * pixels last.
 */
#include "Movie.h"

#include "FrameBuilder.h"
#include "TagReader.h"
#include "Twips.h"
#include "Unpacking.h"

#include <QPainter>

namespace runtime::movies {
namespace {

constexpr qsizetype HeadSize = 8;
constexpr qsizetype MostBytes = 48 * 1024 * 1024;
constexpr qreal MostPixels = 100'000; // on a side

// Everything behind the head. The head also tells the size of it all, not always the right one.
QByteArray bodyOf(const QByteArray& bytes)
{
    constexpr qsizetype PackedSizeField = 4;
    // Needs bytes that isMovie() has accepted, as only these are longer than the head.
    const auto packed = QByteArrayView(bytes).sliced(HeadSize);
    switch (bytes[0]) {
    case 'C':
        return unpackedZlib(packed, MostBytes);
    case 'Z':
        return unpackedLzma(packed.sliced(std::min(PackedSizeField, packed.size())), MostBytes);
    default:
        // Nothing is copied here, so the result is valid only as long as the bytes of the caller.
        return QByteArray::fromRawData(packed.data(), packed.size());
    }
}

bool isLively(Tag tag)
{
    // Defining one of these is enough; whether it ever comes onto the stage is not checked.
    constexpr Tag Lively[] = { Tag::DefineButton, Tag::DefineButton2, Tag::DefineSound, Tag::SoundStreamHead,
        Tag::SoundStreamHead2, Tag::DefineVideoStream, Tag::DoAction, Tag::DoInitAction, Tag::DoAbcPlain,
        Tag::DoAbc };
    return std::find(std::begin(Lively), std::end(Lively), tag) != std::end(Lively);
}

bool isLivelySprite(QByteArrayView sprite)
{
    BitReader reader(sprite);
    reader.u16(); // its number
    // More than one frame means that the sprite moves by itself.
    if (reader.u16() > 1)
        return true;
    for (TagReader tags(reader.rest()); tags.next();) {
        if (isLively(tags.tag()))
            return true;
    }
    return false;
}

std::shared_ptr<const Group> firstFrame(QByteArrayView tags, Allowance& allowance)
{
    constexpr int LongestWait = 1000; // for a sprite that begins with nothing
    Dictionary dictionary(allowance);
    FrameBuilder builder(dictionary);
    DisplayList list;
    // Each tag takes from the allowance, which bounds the work for a file of countless tiny ones.
    for (TagReader reader(tags); reader.next() && allowance.take();) {
        if (reader.tag() != Tag::ShowFrame) {
            dictionary.add(reader.tag(), reader.body());
            list.apply(reader.tag(), reader.body());
            continue;
        }
        // The frame is built before endFrame() moves the list on.
        if (auto frame = builder.build(list); !frame->isEmpty())
            return frame;
        list.endFrame();
    }
    // No frame showed anything, so the final list is tried as it stands and then as played for 1
    // to 999 frames. The result may still be empty, but it is never null.
    auto frame = builder.build(list);
    for (int played = 1; frame->isEmpty() && played < LongestWait && !allowance.isSpent(); ++played)
        frame = builder.build(list, played);
    return frame;
}

} // namespace

bool Movie::isMovie(QByteArrayView bytes)
{
    return bytes.size() > HeadSize && QByteArrayView("FCZ").contains(bytes[0])
        && bytes.sliced(1).startsWith("WS");
}

bool Movie::isLiving(const QByteArray& bytes)
{
    if (!isMovie(bytes))
        return false;
    const auto body = bodyOf(bytes);
    BitReader reader(body);
    reader.rect();
    reader.skip(2); // frames a second
    if (reader.u16() > 1)
        return true;
    for (TagReader tags(reader.rest()); tags.next();) {
        if (isLively(tags.tag()) || (tags.tag() == Tag::DefineSprite && isLivelySprite(tags.body())))
            return true;
    }
    return false;
}

std::shared_ptr<const Movie> Movie::read(const QByteArray& bytes, QString* error)
{
    auto fail = [error](const char* reason) {
        if (error)
            *error = reason;
        return nullptr;
    };
    if (!isMovie(bytes))
        return fail("no vector movie");

    const auto body = bodyOf(bytes);
    BitReader reader(body);
    const auto stage = reader.rect();
    const auto size = stage.size();
    reader.skip(4); // frames a second, and how many
    // A damaged header gives a meaningless size, so failure is checked first. An empty size would
    // also lead to a division by zero below.
    if (reader.isFailed() || size.isEmpty()
        || std::max(size.width(), size.height()) > MostPixels * TwipsPerPixel)
        return fail("a vector movie without a useful size");

    Allowance allowance;
    const auto frame = std::make_shared<Group>();
    // Moves the corner of the stage to the origin, where draw() clips: a stage that starts at -200
    // is shifted by 200.
    frame->add(
        firstFrame(reader.rest(), allowance), QTransform::fromTranslate(-stage.left(), -stage.top()), {});
    // The scale at which the stage would fill ScreenPixels. Areas grow with its square, hence the
    // root: for a quarter of the stage's area it is 0.5.
    const double toScreen = std::sqrt(effort::ScreenPixels / (size.width() * size.height()));
    // A spent allowance means that reading stopped early, so the frame may lack parts.
    if (allowance.isSpent() || frame->effort(toScreen) > effort::Most)
        return fail("a vector movie that holds too much");
    return std::make_shared<Movie>(size / TwipsPerPixel, frame, allowance.bytes());
}

Movie::Movie(QSizeF size, std::shared_ptr<const Group> frame, qsizetype bytes)
    : _size(size)
    , _frame(std::move(frame))
    , _bytes(bytes)
{
}

void Movie::draw(QPainter& painter) const
{
    const auto toDevice = painter.transform();
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing);
    // The order matters: the clip is in pixels of the movie and needs the painter's transform,
    // which is reset only afterwards. From then on the clip's bounds are read in device pixels, as
    // the canvas expects.
    painter.setClipRect(QRectF({}, _size), Qt::IntersectClip);
    painter.resetTransform();
    const QRectF device(0, 0, painter.device()->width(), painter.device()->height());
    Canvas canvas(painter, device & painter.clipBoundingRect());
    _frame->draw(canvas, QTransform::fromScale(1.0 / TwipsPerPixel, 1.0 / TwipsPerPixel) * toDevice, {});
    painter.restore();
}

} // namespace runtime::movies
