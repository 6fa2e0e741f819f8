/*
 * Lays out one or two pages behind a clipped box so that just the wanted region shows, and lets
 * fingers change that box. setData() fills gaps in the data and shows it, or leaves that to
 * commitProperties() when the skin isn't ready. Pages load on their own time, and showPages()
 * computes the layout once _loading is empty. A gesture goes from onPress() or a handle to take()
 * and follow(); while an edge or the corner is pulled only the guides move, and on release the
 * result is written to _data and finish() lays everything out from there.
 */
#include "engine/media/crop/ResizableDisplayArea.h"

#include "engine/media/crop/ResizableDisplayAreaSkin.h"
#include "runtime/components/Skin.h"

#include <QPixmap>

#include <cmath>
#include <stdexcept>

using namespace runtime;

namespace engine {

// One edge of the box, and the grip that pulls it.
struct ResizableDisplayArea::Edge {
    // A pointer to a member, so that one static table serves all areas; it is read as
    // this->*edge.grip.
    Part<View> ResizableDisplayArea::*grip;
    const char* clip; // how much of the region it hides
    bool isAcross; // it moves to the left and right
    bool isFirst; // the box begins here
};

using Area = ResizableDisplayArea;
const Area::Edge Area::Edges[] = {
    { &Area::leftSensibleArea, "leftClip", true, true },
    { &Area::rightSensibleArea, "rightClip", true, false },
    { &Area::topSensibleArea, "topClip", false, true },
    { &Area::bottomSensibleArea, "bottomClip", false, false },
};

ResizableDisplayArea::ResizableDisplayArea()
{
    addCropSkins();
}

// ---- What is shown

void ResizableDisplayArea::setData(const Value& data)
{
    if (!data["displayAreaSource"].isTruthy())
        throw std::invalid_argument("No displayAreaSource in data was set");

    // Compared before _data is replaced, as load() needs to know whether bytes can still be the
    // same file.
    const bool isSameData = data == _data;
    _data = data;
    // What is missing, not truthy or not a number gets its default, so the arithmetic below needs
    // no checks of its own. containerPosX and containerPosY have none: without them placeBox()
    // leaves the box where it is.
    static const std::pair<const char*, Value> defaults[] = {
        { "displayAreaX", 0 },
        { "displayAreaY", 0 },
        { "displayAreaPercentWidth", 1 },
        { "displayAreaPercentHeight", 1 },
        { "displayAreaRotation", 0 },
        { "displayAreaScaling", 1 },
        { "topClip", 0 },
        { "bottomClip", 0 },
        { "leftClip", 0 },
        { "rightClip", 0 },
        { "showDeleteIcon", false },
    };
    for (const auto& [key, value] : defaults) {
        if (const auto given = _data[key]; !given.isTruthy() || std::isnan(given.toNumber()))
            _data.set(key, value);
    }

    // Before the parts are ready the data only waits; commitProperties() shows it.
    if (_isShown)
        showData(isSameData);
    else
        invalidateProperties();
}

Value ResizableDisplayArea::arrangement() const
{
    auto made = Value::object();
    for (const auto* key : Arrangement)
        made.set(key, _data[key]);
    return made;
}

void ResizableDisplayArea::showData(bool isSameData)
{
    load(*swfLoader, _data["displayAreaSource"], isSameData);
    load(*swfLoader2, _data["displayAreaSource2"], isSameData);
    // With both pages unchanged no Complete will come to start the layout, so it is done here.
    if (_loading.empty())
        showPages();
    placeBox();
    dispatch(DataChange, false);
}

// Bytes tell nothing of where they come from: in other data they are another file.
void ResizableDisplayArea::load(PictureView& page, const Value& source, bool isSameData)
{
    const bool isBytes = source.type() == Value::Type::Bytes;
    if (source == page.source() && (isSameData || !isBytes))
        return;
    // Taken out first, so that a page whose source changes during loading is listed once. It is
    // listed before setSource(), so that loaded() finds it however soon it is called. An empty
    // source, as with a single page, isn't waited for.
    std::erase(_loading, &page);
    if (source.isTruthy())
        _loading.push_back(&page);
    page.setSource(source);
}

void ResizableDisplayArea::loaded(const PictureView& page)
{
    std::erase(_loading, &page);
    // The layout needs the sizes of both pages, so the first to arrive waits for the other.
    if (_loading.empty())
        showPages();
}

void ResizableDisplayArea::failed(PictureView& page, const Event& error)
{
    // The page stays in _loading, which keeps showPages() from measuring a picture that isn't
    // there.
    page.setSource({}); // the same file is tried again when it is given again
    dispatch(picture::Error, error.info());
}

void ResizableDisplayArea::showPages()
{
    const auto scaling = number("displayAreaScaling"), rotation = number("displayAreaRotation");
    const auto page = swfLoader->picture()->size();
    // Without a second page the first counts twice, so that the mean width below is simply its
    // own.
    const auto page2 = swfLoader2->picture() ? swfLoader2->picture()->size() : page;

    // The corner of the region is turned with the page, then moved in by the clips. With a page of
    // 800 by 600, X 0.25, Y 0.5, no rotation and a leftClip of 10 it is (210, 300); at scaling 2
    // the page moves to (-420, -600), which brings that corner to the box's origin.
    const auto turn = QTransform().rotate(-rotation);
    const auto corner
        = turn.map(QPointF(number("displayAreaX") * page.width(), number("displayAreaY") * page.height()))
        + QPointF(number("leftClip"), number("topClip"));
    const auto put = [&](View& view, double right) {
        view.setRotation(-rotation);
        view.setScale(scaling);
        view.moveTo(right - scaling * corner.x(), -scaling * corner.y());
    };
    put(*swfLoader, 0);
    // The second page begins where the first one ends: 800 wide at scaling 2, unturned, it starts
    // 1600 further right.
    put(*swfLoader2, page.width() * scaling * std::cos(qDegreesToRadians(rotation)));

    constexpr double Rim = 2; // around the region
    // The fraction applies to the mean of the two widths. For two pages of 800, a fraction of 0.5
    // and a leftClip of 10, the box is (400 - 10 + 2) * 2 = 784 wide at scaling 2.
    const auto width = number("displayAreaPercentWidth") * (page.width() + page2.width()) / 2;
    const auto height = number("displayAreaPercentHeight") * page.height();
    mainContainer->resizeTo((width - number("leftClip") - number("rightClip") + Rim) * scaling,
        (height - number("topClip") - number("bottomClip") + Rim) * scaling);
    skin()->invalidateLayout();
    // Sent after each layout, so also when a gesture ends, not just after loading.
    dispatch(picture::Complete);
}

void ResizableDisplayArea::placeBox()
{
    mainContainer->moveTo(_data.has("containerPosX") ? number("containerPosX") : mainContainer->x(),
        _data.has("containerPosY") ? number("containerPosY") : mainContainer->y());
    deleteButton->setVisible(_data["showDeleteIcon"].toBool());
    skin()->invalidateLayout();
}

QRectF ResizableDisplayArea::boxArea() const
{
    return { { mainContainer->x(), mainContainer->y() }, mainContainer->size() };
}

// ---- The parts

void ResizableDisplayArea::partAdded(const PartSlot& part)
{
    for (auto* page : { &swfLoader, &swfLoader2 }) {
        if (part != *page)
            continue;
        auto& view = **page;
        view.listen(picture::Complete, this, [this, &view] { loaded(view); });
        view.listen(picture::Error, this, [this, &view](Event& error) { failed(view, error); });
    }
    if (part == mainContainer)
        mainContainer->listen(pointer::Press, this, &ResizableDisplayArea::onPress);
    else if (part == resetButton)
        resetButton->listen(pointer::Click, this, [this] { dispatch(Clear); });
    else if (part == deleteButton)
        deleteButton->listen(pointer::Click, this, [this] { dispatch(Cancel); });

    // A new part means a skin in the making. The pages in _loading and the grip being held may
    // belong to the old one, so both are dropped, and all is shown afresh in commitProperties().
    _isShown = false;
    _loading.clear();
    _gesture.end();
    invalidateProperties();
}

void ResizableDisplayArea::commitProperties()
{
    Component::commitProperties();
    if (_isShown || !skin())
        return;
    // Set before showInteraction(), since styleChanged() does nothing until then.
    _isShown = true;
    showInteraction();
    if (_data.isObject())
        showData(true);
}

// ---- Whether it may be edited

void ResizableDisplayArea::setInteractive(bool isInteractive)
{
    // Setting the same state again sends no event.
    if (std::exchange(_isInteractive, isInteractive) == isInteractive)
        return;
    if (_isShown)
        showInteraction();
    dispatch(InteractionChange);
}

void ResizableDisplayArea::showInteraction()
{
    activateButton->setVisible(!_isInteractive);
    resetButton->setVisible(_isInteractive);
    for (const auto& edge : Edges)
        (this->*edge.grip)->setAlpha(_isInteractive ? 1 : 0);
    resizeArea->setAlpha(_isInteractive ? 1 : 0);
    skin()->invalidateLayout();
    // The mouse pictures depend on the mode too; the name is ignored, so this renews them all.
    styleChanged({});
}

// Each grip has a picture for the mouse. A style of its name, the bytes of an image, replaces it.
void ResizableDisplayArea::styleChanged(const QString&)
{
    if (!_isShown)
        return;
    const auto show = [this](View& grip, const char* name, Qt::CursorShape shape) {
        QPixmap image;
        // Without a style, or with bytes that are no image, this fails and the standard cursor is
        // used. Out of editing the grip has no cursor of its own.
        const bool hasImage = image.loadFromData(style(name).toBytes());
        grip.setPointerPicture(!_isInteractive ? std::optional<QCursor>()
                : hasImage                     ? QCursor(image)
                                               : QCursor(shape));
    };
    show(*dragArea, "dragDropMouseCursor", Qt::SizeAllCursor);
    show(*resizeArea, "resizeMouseCursor", Qt::SizeFDiagCursor);
    for (const auto& edge : Edges)
        show(*(this->*edge.grip), edge.isAcross ? "horizontalClipMouseCursor" : "verticalClipMouseCursor",
            edge.isAcross ? Qt::SizeHorCursor : Qt::SizeVerCursor);
}

// ---- Fingers

void ResizableDisplayArea::onPress(const PointerEvent& press)
{
    const auto* pressed = press.targetAs<View>();
    for (const auto* grip : { &topSensibleArea, &bottomSensibleArea, &leftSensibleArea, &rightSensibleArea,
             &resizeArea, &dragArea }) {
        // Asked with contains(), as a grip may hold views of its own, such as the icon in the
        // resize area.
        if ((*grip)->contains(pressed))
            return take(**grip, press);
    }
    take(*mainContainer, press);
}

void ResizableDisplayArea::take(const View& grip, const PointerEvent& press)
{
    if (_gesture.isActive())
        return;
    // The press is still followed, but without effect on the data: finish() then reports a
    // DataChange that wasn't made by fingers.
    if (!_isInteractive)
        return follow(press, {});

    // The buttons are out of the way while the box moves. On release the reset button returns
    // here, the delete button through placeBox(), if the data wants it.
    if (&grip == dragArea.get()) {
        resetButton->setVisible(false);
        deleteButton->setVisible(false);
        // Where in the box the finger holds it, so that it doesn't jump. Pressed at (130, 80) with
        // the box at (100, 50) this is (30, 30), and a pointer at (150, 90) puts the box at (120,
        // 60).
        const auto hold = press.pointIn(*this) - boxArea().topLeft();
        return follow(
            press, [this, hold](QPointF pointer) { moveBox(pointer - hold); },
            [this] { resetButton->setVisible(true); });
    }
    if (&grip == resizeArea.get()) {
        showGuides(press.pointIn(*this), true, true);
        return follow(
            press, [this](QPointF pointer) { showGuides(pulledCorner(pointer), true, true); },
            [this] {
                const auto box = boxArea();
                // With the box at 100 and 400 wide, a guide at 300 gives 0.5, so a scaling of 2
                // becomes 1. The box itself shrinks in the showPages() of finish().
                const auto factor = (_guides.x() - box.x()) / box.width();
                _data.set("displayAreaScaling", number("displayAreaScaling") * factor);
            });
    }
    for (const auto& edge : Edges) {
        if (&grip != (this->*edge.grip).get())
            continue;
        // Both coordinates get the place, but just the guide of this edge is shown, and cut()
        // reads the same one.
        const auto pull = [this, &edge](double place) {
            showGuides({ place, place }, edge.isAcross, !edge.isAcross);
        };
        const auto pointer = press.pointIn(*this);
        pull(edge.isAcross ? pointer.x() : pointer.y());
        return follow(
            press, [=, this, &edge](QPointF pointer) { pull(pulledTo(edge, pointer)); },
            [this, &edge] { cut(edge); });
    }
    follow(press, {});
}

void ResizableDisplayArea::follow(
    const PointerEvent& press, std::function<void(QPointF)> moved, std::function<void()> released)
{
    PointerDrag::Handler move;
    if (moved)
        move = [this, moved = std::move(moved)](PointerEvent& event) {
            moved(event.pointIn(*this));
        };
    // The release comes first: finish() lays out from the scaling and clips it writes, and stores
    // the place it gives the box.
    _gesture.begin(move, [this, released = std::move(released)](PointerEvent&) {
        if (released)
            released();
        finish();
    });
}

void ResizableDisplayArea::finish()
{
    horizontalGuide->setVisible(false);
    verticalGuide->setVisible(false);
    // Stored before placeBox(), which would otherwise put the box back to its old place.
    _data.set("containerPosX", mainContainer->x());
    _data.set("containerPosY", mainContainer->y());
    if (_loading.empty())
        showPages();
    placeBox();
    dispatch(DataChange, _isInteractive);
}

// A small box stays inside the frame, and one that is larger keeps covering it: all of it can be seen.
void ResizableDisplayArea::moveBox(QPointF corner)
{
    // The parent's box in this area's own coordinates, which are those the box moves in.
    const auto frame = parent() ? transform().inverted().mapRect(parent()->box()) : box();
    // The ends swap when the box is the larger one. In a frame from 0 to 500 a box of 200 may
    // start between 0 and 300, one of 700 between -200 and 0.
    const auto held = [](double place, double start, double end) {
        return std::clamp(place, std::min(start, end), std::max(start, end));
    };
    mainContainer->moveTo(held(corner.x(), frame.left(), frame.right() - mainContainer->width()),
        held(corner.y(), frame.top(), frame.bottom() - mainContainer->height()));
    skin()->invalidateLayout();
}

void ResizableDisplayArea::showGuides(const QPointF& corner, bool isAcross, bool isDown)
{
    // Kept because the release handlers take their result from here, not from the last pointer.
    _guides = corner;
    verticalGuide->setVisible(isAcross);
    verticalGuide->wish({ .left = corner.x() });
    horizontalGuide->setVisible(isDown);
    horizontalGuide->wish({ .top = corner.y() });
}

// Outwards an edge goes as far as the region, inwards until the grips have just enough room.
double ResizableDisplayArea::pulledTo(const Edge& edge, QPointF pointer) const
{
    const auto box = boxArea();
    // The clip is in the page's units, the pointer in the area's.
    const auto hidden = number(edge.clip) * number("displayAreaScaling");
    const auto place = edge.isAcross ? pointer.x() : pointer.y();
    const auto start = edge.isAcross ? box.left() : box.top();
    const auto end = edge.isAcross ? box.right() : box.bottom();
    const auto least = edge.isAcross
        ? leftSensibleArea->width() + rightSensibleArea->width() + dragArea->wish().minWidth
        : topSensibleArea->height() + bottomSensibleArea->height() + dragArea->wish().minHeight;
    // For a box from 100 to 500, a leftClip of 30 at scaling 2 and grips needing 72, the left edge
    // may go from 40 to 428. Where the two limits conflict, the outer one wins.
    return edge.isFirst ? std::max(start - hidden, std::min(place, end - least))
                        : std::min(end + hidden, std::max(place, start + least));
}

void ResizableDisplayArea::cut(const Edge& edge)
{
    const auto box = boxArea();
    const auto start = edge.isAcross ? box.left() : box.top();
    const auto end = edge.isAcross ? box.right() : box.bottom();
    const auto place = edge.isAcross ? _guides.x() : _guides.y();
    const auto inwards = edge.isFirst ? place - start : end - place;
    // Inwards adds to the clip, outwards takes from it. At scaling 2 and a leftClip of 30, pulling
    // the left edge from 100 to 140 gives 50, and pulling it out to 40 gives 0.
    _data.set(edge.clip, std::max(0.0, number(edge.clip) + inwards / number("displayAreaScaling")));
    // The box is sized from its top left corner, so cutting there has to move it as well; at the
    // right or bottom the new size is enough.
    if (edge.isFirst)
        mainContainer->moveTo(
            edge.isAcross ? place : mainContainer->x(), edge.isAcross ? mainContainer->y() : place);
}

// The corner stays on the diagonal of the box.
QPointF ResizableDisplayArea::pulledCorner(QPointF pointer) const
{
    const auto box = boxArea();
    const auto way = pointer - box.topLeft();
    const auto diagonal = std::hypot(box.width(), box.height());
    const auto distance = std::hypot(way.x(), way.y());
    // Within the quadrant of the box the finger's distance counts. Left of or above the corner the
    // value falls off from there into the negative, without a jump: at x = 0 both formulas give
    // the distance.
    const auto along = way.x() >= 0 && way.y() >= 0 ? distance
        : way.x() < 0                               ? 2 * way.y() - distance
                                                    : 2 * way.x() - distance;
    // Never less than four grips wide. In a box of 300 by 400 a finger at (150, 200) from its
    // corner gives 250 / 500 = 0.5; nearer ones stop at 96 / 300 = 0.32 with grips of 24.
    const auto factor = std::max(along / diagonal, 4 * leftSensibleArea->width() / box.width());
    return box.topLeft() + factor * QPointF(box.width(), box.height());
}

} // namespace engine
