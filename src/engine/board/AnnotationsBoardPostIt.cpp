/*
 * Runs a note: its text, font size and colour, and how it is written in, folded, moved, resized
 * and deleted. A press on the drag area starts a timer and a drag together; the drag moves the
 * note only once the timer has run out, and the click after it then doesn't count as a tap. What
 * the user changes is told by save(), but typed text by text::Change.
 */
#include "engine/board/AnnotationsBoardPostIt.h"

#include "engine/board/Placed.h"
#include "engine/board/PostItSkin.h"
#include "engine/dialogs/CloseAlert.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/Theme.h"
#include "runtime/views/Stage.h"

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr std::chrono::milliseconds HoldTime{ 100 };
constexpr double LeastWidth = 200; // under the finger
constexpr int SmallestFont = 10, LargestFont = 24;
constexpr double FirstFont = theme::SmallText;

const QString ChromeColor = "chromeColor";

} // namespace

AnnotationsBoardPostIt::AnnotationsBoardPostIt()
    : _fontSize(FirstFont)
{
    addPostItSkins();
    setStyle(ChromeColor, double(NoteYellow));
    resizeTo(DEFAULT_WIDTH, DEFAULT_HEIGHT);
}

void AnnotationsBoardPostIt::partAdded(const PartSlot& part)
{
    if (part == dragArea) {
        dragArea->listen(pointer::Press, this, &AnnotationsBoardPostIt::press);
        dragArea->listen(pointer::Click, this, &AnnotationsBoardPostIt::tap);
    } else if (part == resizeArea) {
        resizeArea->listen(pointer::Press, this, &AnnotationsBoardPostIt::resize);
    } else if (part == textArea) {
        textArea->setText(_text);
        textArea->setTextSize(_fontSize);
        textArea->listen(text::Change, this, [this] { dispatchBubbling(text::Change); });
    } else if (part == maxMinBtn) {
        maxMinBtn->setSelected(!_isOpen);
        maxMinBtn->listen(pointer::Click, this, &AnnotationsBoardPostIt::fold);
    } else if (part == increaseFontSizeBtn) {
        increaseFontSizeBtn->listen(pointer::Click, this, [this] { stepFontSize(1); });
    } else if (part == decreaseFontSizeBtn) {
        decreaseFontSizeBtn->listen(pointer::Click, this, [this] { stepFontSize(-1); });
    } else if (part == saveBtn) {
        saveBtn->listen(pointer::Click, this, [this] {
            setTextEditable(false);
            save();
        });
    } else if (part == deleteBtn) {
        deleteBtn->listen(pointer::Click, this, &AnnotationsBoardPostIt::askToDelete);
    }
}

QString AnnotationsBoardPostIt::skinState() const
{
    return !_isOpen ? "closed" : _isEditable ? "openAndEditable" : "open";
}

// ---- What it holds

NoteRecord AnnotationsBoardPostIt::postItData() const
{
    // Typing reaches only the text area, so _text no longer counts once there is one. The box of a
    // folded note has its folded size; the open size is not stored.
    return { { x(), y(), width(), height() }, textArea ? textArea->text() : _text, numberText(_fontSize),
        numberText(style(ChromeColor).toNumber()), !_isOpen };
}

void AnnotationsBoardPostIt::setPostItData(const NoteRecord& data)
{
    if (!data.text.isEmpty())
        _text = data.text;
    if (const auto size = readNumber(data.fontSize); size > 0)
        _fontSize = size;
    // rgb() has a full alpha, so without the mask black or an unreadable colour would be
    // 0xFF000000 and never 0.
    if (const auto color = readColor(data.chromeColor).rgb() & 0xFFFFFF; color != 0)
        setStyle(ChromeColor, double(color));
    const auto& box = data.box;
    moveTo(box.x() != 0 ? box.x() : x(), box.y() != 0 ? box.y() : y());
    resizeTo(box.width() > 0 ? box.width() : DEFAULT_WIDTH, box.height() > 0 ? box.height() : DEFAULT_HEIGHT);
    if (textArea) {
        textArea->setText(_text);
        textArea->setTextSize(_fontSize);
    }
    // Not closeNotes(), which would take the folded box just set for the open size.
    setOpen(!data.isClosed);
}

void AnnotationsBoardPostIt::stepFontSize(int step)
{
    // 12.5 steps up to 13 and down to 11; 24 stays at a step up. A stored size beyond the limits
    // can only step back towards them.
    const auto size = std::trunc(_fontSize);
    if (step > 0 ? size < LargestFont : size > SmallestFont)
        _fontSize = size + step;
    textArea->setTextSize(_fontSize);
    save();
}

// ---- Open, folded, written

void AnnotationsBoardPostIt::setOpen(bool isOpen)
{
    _isOpen = isOpen;
    if (maxMinBtn)
        maxMinBtn->setSelected(!isOpen);
    invalidateSkinState();
}

void AnnotationsBoardPostIt::openNotes()
{
    // A note that was stored folded has forgotten how large it was, and as it is nobody could read it.
    if (!_isOpen && !_openSize && width() < LeastWidth)
        _openSize = QSizeF(DEFAULT_WIDTH, DEFAULT_HEIGHT);
    // Taken out, so that it serves once: tap() comes here with open notes too, and one resized
    // since must keep its size.
    if (const auto size = std::exchange(_openSize, std::nullopt))
        resizeTo(*size);
    stayOnPage(); // it may have been put at the edge
    setOpen(true);
}

void AnnotationsBoardPostIt::stayOnPage()
{
    Standing(*this).moveBy({}, pageAround(*parent()));
}

void AnnotationsBoardPostIt::closeNotes()
{
    // Read before the resize, and only right for an open note: a folded one would remember its
    // folded size.
    _openSize = size();
    resizeTo(FoldedNote);
    setOpen(false);
}

void AnnotationsBoardPostIt::setTextEditable(bool isEditable)
{
    _isEditable = isEditable;
    invalidateSkinState();
}

void AnnotationsBoardPostIt::fold()
{
    // The button is selected when folded and has toggled before this runs, so it shows the wanted
    // state, not the present one.
    maxMinBtn->isSelected() ? closeNotes() : openNotes();
    save();
    setTextEditable(false);
}

void AnnotationsBoardPostIt::askToDelete()
{
    if (textArea->text().isEmpty()) {
        dispatchBubbling(PostItEvent::DELETE);
        return;
    }
    const auto question = std::make_shared<CloseAlert>("Supprimer cette note ?");
    question->listen(CloseAlert::CONFIRM, this, [this] { dispatchBubbling(PostItEvent::DELETE); });
    question->open(*this, true);
}

// ---- Under the finger

void AnnotationsBoardPostIt::press(PointerEvent& press)
{
    // Left over from a hold that no click followed, it would move the note at once.
    _grabbed.reset();
    _hold.start(HoldTime);
    _drag.begin(
        [this](PointerEvent& move) {
            if (!_grabbed)
                return;
            moveTo(move.pointIn(*parent()) - *_grabbed);
            stayOnPage();
            skin()->invalidateLayout(); // its tools stay on the page
        },
        [this](PointerEvent&) {
            // A short press must not be grabbed afterwards. _grabbed stays set, for tap() to see.
            _hold.stop();
            if (_grabbed)
                save();
        });
}

void AnnotationsBoardPostIt::leftStage()
{
    Component::leftStage();
    // hold() needs a stage and a parent.
    _hold.stop();
}

void AnnotationsBoardPostIt::hold()
{
    // Measured now, not at the press, so the note doesn't jump by what the finger slipped
    // meanwhile. A note at 100, 50 under a pointer at 130, 60 is held at 30, 10; with the pointer
    // at 200, 100 it goes to 170, 90.
    _grabbed = parent()->fromStage(stage()->pointerPoint()) - QPointF(x(), y());
    bringToFront();
}

void AnnotationsBoardPostIt::tap()
{
    if (std::exchange(_grabbed, std::nullopt))
        return; // it was moved
    openNotes();
    setTextEditable(true);
}

void AnnotationsBoardPostIt::resize(PointerEvent&)
{
    _drag.begin(
        [this](PointerEvent& move) {
            const auto corner = move.pointIn(*this), end = pageAround(*this).bottomRight();
            // The least size wins over the page's edge. If the page ends at 300, a pointer at
            // 320.7 gives a width of 300, and one at 150 gives 200.
            resizeTo(std::max(LeastWidth, std::trunc(std::min(corner.x(), end.x()))),
                std::max(FoldedNote.height(), std::trunc(std::min(corner.y(), end.y()))));
        },
        [this](PointerEvent&) { save(); });
}

} // namespace engine
