/*
 * Lets the user draw, mark a spot, stick notes and write texts on a page, and takes them in as an
 * XML document. enter() sets the mode, and armLayers() derives from it which layers take the
 * pointer: pressBoard() and clickBoard() make new things, other handlers move, erase or frame what
 * is there. Finished changes go through update(), which sends the whole state. A document given to
 * setAnnotationsData() stays in _waiting until show() finds the parts and a valid scale.
 */
#include "engine/board/AnnotationsBoard.h"

#include "engine/board/AnnotationsBoardSkin.h"
#include "engine/board/editor/DravelleExtendedRichTextEditor.h"
#include "runtime/views/DoubleTap.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double TextWidth = 500, LeastTextWidth = 160; // of a new text, in pixels
constexpr QSizeF LeastText{ theme::Touch, 20 }; // that can still be seen and taken hold of

using Editor = DravelleExtendedRichTextEditor;

// Where the finger is. What it holds never leaves the page, or nobody could get it back.
QPointF onPage(const PointerEvent& move, const View& layer)
{
    // With the page's right edge at 800, a finger at 830 counts as 790.
    constexpr double Rim = 10;
    const auto point = move.pointIn(layer);
    return point + wayInside({ point, point }, pageAround(layer).adjusted(Rim, Rim, -Rim, -Rim));
}

} // namespace

AnnotationsBoard::AnnotationsBoard()
{
    addBoardSkins();
}

AnnotationsBoard::~AnnotationsBoard() = default;

void AnnotationsBoard::partAdded(const PartSlot& part)
{
    if (part == sensibleArea) {
        sensibleArea->setKeepsPress(true); // a hand that rests on the board makes no pinch
        sensibleArea->listen(pointer::Press, this, &AnnotationsBoard::pressBoard);
        sensibleArea->listen(pointer::Click, this, &AnnotationsBoard::clickBoard);
    } else if (part == drawArea) {
        drawArea->setEndsAtEdge(_endsAtEdge);
        // Or nobody could write on a note that lies on a marked paragraph, nor open a text that is marked.
        drawArea->yieldTo([this](QPointF point) {
            return _mode == Mode::Pointer && (postItArea->isNoteAt(point) || textArea->isTextAt(point));
        });
        drawArea->listen(pointer::Press, this, &AnnotationsBoard::dragElement);
        drawArea->listen(pointer::Click, this, &AnnotationsBoard::clickElement);
        drawArea->listen(pointer::DoubleClick, this, &AnnotationsBoard::frameElement);
    } else if (part == spotArea) {
        spotArea->listen(pointer::Click, this, &AnnotationsBoard::clickSpot);
        spotArea->listen(pointer::DoubleClick, this, &AnnotationsBoard::frameSpot);
    } else if (part == textArea) {
        textArea->listen(pointer::Press, this, &AnnotationsBoard::dragText);
        textArea->listen(pointer::Click, this, &AnnotationsBoard::clickText);
        textArea->listen(pointer::DoubleClick, this, [this](Event& event) {
            if (const auto text = event.target()->self<BoardText>())
                openEditor(text);
        });
    } else if (part == resizerTool) {
        resizerTool->setVisible(false);
        for (const auto type : { ResizerToolEvent::RESIZE_UPDATE, ResizerToolEvent::RESIZE_END })
            resizerTool->listen(type, this,
                [this](Event& event) { _resize(static_cast<ResizerToolEvent&>(event).rectangle); });
        resizerTool->listen(ResizerToolEvent::RESIZE_END, this, [this] {
            drawArea->letGo();
            update();
        });
    } else if (part == textEditorArea) {
        textEditorArea->setVisible(false);
    }
    // A part may be added after a mode was chosen, so the current mode is applied again.
    armLayers();
}

// ---- Tools

void AnnotationsBoard::disableAll()
{
    enter(Mode::None);
}

void AnnotationsBoard::toolsDisable()
{
    enter(Mode::Pointer);
}

void AnnotationsBoard::toolDraw(const ToolProperties& tool)
{
    const bool isKnown = DrawRecord{ tool.type }.isStroke();
    // An unknown type gives Idle: the board still takes the presses but draws nothing.
    enter(isKnown ? Mode::Draw : Mode::Idle, tool);
}

void AnnotationsBoard::toolShape(const ToolProperties& tool)
{
    const bool isKnown = DrawRecord{ tool.type }.isShape();
    enter(isKnown ? Mode::Draw : Mode::Idle, tool);
}

void AnnotationsBoard::toolSpot(const ToolProperties& tool)
{
    enter(Mode::Spot, tool);
    // There is one spot at a time: the old one goes as soon as the tool is chosen, before a new
    // one is drawn.
    if (spotArea)
        spotArea->setRecord({});
}

void AnnotationsBoard::toolPostIt(const ToolProperties& tool)
{
    enter(Mode::Note, tool);
}

void AnnotationsBoard::toolText(const ToolProperties& tool)
{
    enter(Mode::Text, tool);
}

void AnnotationsBoard::toolEraser()
{
    enter(Mode::Eraser);
}

void AnnotationsBoard::toolTrash()
{
    enter(Mode::None);
    setAnnotationsData(nullptr);
    update();
}

// Each tool method comes through here. None and Pointer leave an open editor and a newly drawn
// spot as they are, so that the spot can still be resized under Pointer; the other modes close the
// editor and fix the spot.
void AnnotationsBoard::enter(Mode mode, const ToolProperties& tool)
{
    if (mode != Mode::None && mode != Mode::Pointer) {
        closeTextEditor();
        _hasNewSpot = false;
    }
    _drag.end();
    if (drawArea) {
        drawArea->drop(); // what isn't finished was never drawn
        drawArea->letGo();
        hideFrame();
    }
    _mode = mode;
    _tool = tool;
    armLayers();
}

void AnnotationsBoard::armLayers()
{
    const bool isDrawing = _mode != Mode::None && _mode != Mode::Pointer;
    // Not only deaf: once it has gone, a second tap isn't for the note that the first one has opened.
    if (sensibleArea)
        sensibleArea->setVisible(isDrawing);
    // A new spot can be taken hold of in other modes until it is fixed; one from a document reacts
    // to the eraser only, as show() clears _hasNewSpot.
    if (spotArea)
        spotArea->setPressable(_mode == Mode::Eraser || (_hasNewSpot && _mode != Mode::None));
    if (drawArea)
        drawArea->setPressable(_mode == Mode::Pointer || _mode == Mode::Eraser, false);
}

// The hand that draws may still be on the screen.
void AnnotationsBoard::leftStage()
{
    Component::leftStage();
    if (drawArea)
        drawArea->drop();
}

// ---- Drawing

void AnnotationsBoard::follow(const PointerDrag::Handler& moved, const PointerDrag::Handler& ended)
{
    // Moves report nothing here; the one report comes after the end handler has put the final
    // state in place.
    _drag.begin(moved, [this, ended](PointerEvent& lift) {
        ended(lift);
        update();
    });
}

void AnnotationsBoard::pressBoard(PointerEvent& press)
{
    press.stopPropagation();
    const auto start = press.pointIn(*drawArea);
    if (_mode == Mode::Spot)
        return drawSpot(start);
    if (_mode != Mode::Draw)
        return;
    drawArea->begin(_tool, start);
    follow([this](PointerEvent& move) { drawArea->leadTo(move.pointIn(*drawArea)); },
        [this](PointerEvent& lift) { drawArea->end(lift.pointIn(*drawArea)); });
}

void AnnotationsBoard::drawSpot(QPointF start)
{
    follow(
        [this, start](PointerEvent& move) {
            spotArea->preview(_tool.type, { start, move.pointIn(*spotArea) });
        },
        [this, start](PointerEvent& lift) {
            spotArea->setSpot(_tool.type, drawnBox(start, lift.pointIn(*spotArea)));
            _hasNewSpot = true; // it may be changed now, and another one has to be asked for
            // armLayers() reads _hasNewSpot, so without this call the spot would stay deaf until
            // the next change of mode.
            armLayers();
        });
}

void AnnotationsBoard::clickBoard(PointerEvent& click)
{
    click.stopPropagation();
    const auto point = click.pointIn(*textArea);
    if (_mode == Mode::Note)
        return placeNote(point);
    if (_mode != Mode::Text)
        return;
    // Kept for newText(): no block exists until something is written.
    _textPlace = point;
    openEditor(nullptr);
}

void AnnotationsBoard::placeNote(QPointF point)
{
    // A copy, because toolsDisable() overwrites _tool.
    const auto tool = _tool;
    toolsDisable();
    const auto made = std::dynamic_pointer_cast<AnnotationsBoardPostIt>(note->make());
    if (!made)
        return;
    // The colour loses all above its 24 bits and is written in decimal: 0xFF0000FF becomes "255".
    addNote(made,
        { { _scale.toDocument(point), QSizeF() }, {}, numberText(tool.fontSize),
            QString::number(tool.colorType & 0xFFFFFF) });
    update();
    made->openNotes();
    made->setTextEditable(true);
}

void AnnotationsBoard::addNote(const std::shared_ptr<AnnotationsBoardPostIt>& note, const NoteRecord& record)
{
    postItArea->add(note, record);
    for (const auto type : { PostItEvent::SAVE, PostItEvent::DELETE })
        note->listen(type, this, &AnnotationsBoard::update);
}

// ---- What is drawn, under the finger

void AnnotationsBoard::dragElement(PointerEvent& press)
{
    press.stopPropagation();
    const auto start = press.pointIn(*drawArea);
    const auto index = drawArea->indexAt(start);
    if (index < 0)
        return;
    // Held by the point that was touched, the element doesn't jump: touched at (120, 80) with its
    // place at (100, 50), it stays 20 and 30 behind the finger.
    const auto grabbed = start - drawArea->placeOf(index);
    follow(
        [this, index, grabbed](PointerEvent& move) {
            const auto place = onPage(move, *drawArea) - grabbed;
            drawArea->setPlace(index, place);
            // Taken from drawArea again, so the frame sits where the element is, not where it was
            // asked to go.
            if (_framedElement == index)
                resizerTool->moveTo(drawArea->placeOf(index));
        },
        [this](PointerEvent&) { drawArea->letGo(); });
}

void AnnotationsBoard::clickElement(PointerEvent& click)
{
    click.stopPropagation();
    const auto index = drawArea->indexAt(click.pointIn(*drawArea));
    if (_mode != Mode::Eraser || index < 0)
        return;
    // Erasing may change the index of others, but no element is framed now: enter() hid the frame,
    // and frameElement() refuses this mode.
    drawArea->erase(index);
    update();
}

void AnnotationsBoard::clickSpot(PointerEvent& click)
{
    click.stopPropagation();
    if (_mode != Mode::Eraser)
        return;
    spotArea->setRecord({});
    update();
}

// ---- The frame that resizes

void AnnotationsBoard::frame(QPointF place, const QRectF& box, Resize resize, QSizeF least)
{
    // One frame serves elements, the spot and texts; _resize is what tells them apart. The box is
    // measured from place, which is the origin for the spot and texts, whose boxes are in the
    // board's own coordinates.
    _resize = std::move(resize);
    resizerTool->setLeastSize(least);
    resizerTool->moveTo(place);
    resizerTool->setHandlesRect(box);
    resizerTool->setVisible(true);
}

void AnnotationsBoard::hideFrame()
{
    resizerTool->drop();
    resizerTool->setVisible(false);
    _framedElement = -1;
}

void AnnotationsBoard::frameElement(PointerEvent& click)
{
    if (_mode == Mode::Eraser)
        return; // two quick taps have erased two of them
    if (resizerTool->isVisible())
        return hideFrame();
    const auto index = drawArea->indexAt(click.pointIn(*drawArea));
    const auto box = index < 0 ? std::nullopt : drawArea->boxOf(index);
    if (!box)
        return;
    _selected.reset();
    frame(drawArea->placeOf(index), *box, [this, index](const QRectF& box) {
        drawArea->setBox(index, box);
        if (_endsAtEdge)
            resizerTool->setHandlesRect(*drawArea->boxOf(index));
    });
    _framedElement = index;
}

void AnnotationsBoard::frameSpot()
{
    if (resizerTool->isVisible())
        return hideFrame();
    _selected.reset();
    frame({}, spotArea->spot(),
        [this](const QRectF& box) { spotArea->setSpot(spotArea->record()->type, box); });
}

// ---- Text blocks

void AnnotationsBoard::dragText(PointerEvent& press)
{
    press.stopPropagation();
    // The frame doesn't follow a text, so it goes on the press; _selected stays, for clickText()
    // to tell a first click from a second.
    hideFrame();
    const auto text = press.target()->self<BoardText>();
    const auto grabbed = press.pointIn(*text);
    follow([this, text, grabbed](PointerEvent& move) { moveText(*text, onPage(move, *textArea) - grabbed); },
        [this](PointerEvent&) {
            if (_mode == Mode::Text)
                _mode = Mode::Idle; // a tap beside it writes no other text, until that is asked for again
        });
}

void AnnotationsBoard::clickText(PointerEvent& click)
{
    click.stopPropagation();
    const auto text = click.target()->self<BoardText>();
    if (!text)
        return; // one was dragged onto another
    // A click on the selected text only deselects it: _selected becomes null and its old value
    // equals text. Otherwise text is now the selected one.
    if (std::exchange(_selected, _selected == text ? nullptr : text) == text)
        return hideFrame();
    frame(
        {}, boxOf(*text), [this, text](const QRectF& box) { resizeText(*text, box); }, LeastText);
    // Listens on the stage, as the tap that ends the frame may fall anywhere. A release while the
    // frame is held, or near it, changes nothing; the first other one takes both frame and
    // listener away.
    stage()->listen(pointer::Release, &*resizerTool, [this](Event& event) {
        const auto point = static_cast<PointerEvent&>(event).stagePoint();
        if (resizerTool->isVisible() && (resizerTool->isHeld() || resizerTool->isNear(point)))
            return;
        event.currentTarget()->unlistenAll(pointer::Release, &*resizerTool); // the board may have left it
        hideFrame();
    });
}

// Its letters stay on a board where all ends at the edge; the rest of the block may lie beyond.
void AnnotationsBoard::moveText(BoardText& text, QPointF corner)
{
    text.validateNow(); // its lines may not be broken yet
    const auto written = text.written().translated(corner);
    // On a board 400 wide, letters 100 wide placed at 380 end at 480; they are shifted by -80 and
    // start at 300.
    text.moveTo(_endsAtEdge ? corner + wayInside(written, textArea->box()) : corner);
}

void AnnotationsBoard::resizeText(BoardText& text, const QRectF& box)
{
    // On a board that ends at its edge, a box whose top left corner lies outside is refused: the
    // text keeps its size and place.
    if (!_endsAtEdge || textArea->box().contains(box.topLeft())) {
        text.resizeTo(box.size());
        moveText(text, box.topLeft());
    }
    if (_endsAtEdge)
        resizerTool->setHandlesRect(boxOf(text));
}

void AnnotationsBoard::stopTextEditing()
{
    // Forgets the selection and reports; an open editor is left as it is.
    _selected.reset();
    update();
}

void AnnotationsBoard::openEditor(const std::shared_ptr<BoardText>& text)
{
    // First ends the previous text, while _edited and _isNewText still belong to it.
    closeTextEditor();
    toolsDisable();
    _edited = text;
    _isNewText = !text;
    _editor = std::make_shared<Editor>();
    if (!_symbolsList.isNothing())
        _editor->setSymbolsList(_symbolsList);
    // Filled before anyone listens, so that opening alone counts as no change.
    if (text)
        _editor->setHtmlText(text->markup());
    _editor->textArea().listen(text::Change, this, &AnnotationsBoard::writeText);
    _editor->listen(Editor::Change, this, &AnnotationsBoard::writeText);
    _editor->listen(Editor::Save, this, &AnnotationsBoard::keepText);
    _editor->listen(Editor::Cancel, this, &AnnotationsBoard::dropText);
    // Who taps twice on the board wants to write there: the second tap isn't one beside the editor.
    if (_isNewText) {
        const auto secondTap = [this, opened = FrameClock::instance().now()](Event& press) {
            if (!_editor->text().isEmpty() || FrameClock::instance().now() - opened >= doubleTapTime())
                return;
            press.stopImmediatePropagation();
            _editor->textArea().takeFocus(); // which the tap has taken away
        };
        _editor->listen(popup::PressOutside, this, secondTap, { .priority = 1 });
    }
    textEditorArea->setVisible(true);
    _editor->open(*textEditorArea, true);
    dispatch(TEXT_EDITING_ENABLED);
}

void AnnotationsBoard::closeTextEditor()
{
    // The copy keeps the editor alive if finish() leads to keepText() or dropText(), which empty
    // _editor.
    if (const auto editor = _editor)
        editor->finish();
    if (stage() && contains(stage()->focus()))
        stage()->setFocus(nullptr); // a note takes what is still being composed
}

// As wide as there is room beside the place that was tapped.
TextRecord AnnotationsBoard::newText(const QString& markup) const
{
    // With the page ending at 800, a tap at 500 gives a text 300 wide; one at 700 gives the least
    // width, 160, and starts at 640 instead. The record is in document units, hence the division
    // by the scale.
    const auto end = pageAround(*textArea).right();
    const auto width = std::clamp(end - _textPlace.x(), LeastTextWidth, TextWidth);
    const QPointF corner(std::min(_textPlace.x(), end - width), _textPlace.y());
    return { { _scale.toDocument(corner), QSizeF(width / _scale.x, 0) }, markup };
}

// The text on the board follows letter by letter, so that it can be stored while it is being written.
void AnnotationsBoard::writeText()
{
    const auto markup = _editor->htmlText();
    if (_edited)
        _edited->setMarkup(markup);
    else
        _edited = textArea->add(newText(markup));
    // New letters may have grown past the edge; moving the text to its own place brings them back.
    moveText(*_edited, { _edited->x(), _edited->y() });
    dispatchBubbling(text::Change);
}

void AnnotationsBoard::keepText()
{
    if (!_editor)
        return;
    // Also makes the block of a new text that was saved without a letter, so _edited isn't null
    // below.
    writeText();
    if (_edited->isEmpty())
        textArea->remove(*_edited); // nobody could see it
    removeEditor();
    update();
}

void AnnotationsBoard::dropText()
{
    if (!_editor)
        return;
    // Cancel removes the block even when an older text was opened; only that loss is reported, as
    // a new text had not been finished.
    if (_edited)
        textArea->remove(*_edited);
    removeEditor();
    if (!_isNewText)
        update();
}

void AnnotationsBoard::removeEditor()
{
    // _editor is emptied first, so keepText() and dropText() return at once if closing leads back
    // to them.
    const auto editor = std::exchange(_editor, nullptr);
    _edited.reset();
    editor->unlistenAll(this); // what its field gives away as it closes is no part of what comes next
    editor->textArea().unlistenAll(this);
    editor->close();
    if (stage())
        stage()->setFocus(nullptr); // a tablet's keyboard goes, too
    textEditorArea->setVisible(false);
}

// ---- Its edge

void AnnotationsBoard::setEndsAtEdge(bool ends)
{
    _endsAtEdge = ends;
    if (drawArea)
        drawArea->setEndsAtEdge(ends);
}

QRectF AnnotationsBoard::usedArea() const
{
    if (!drawArea)
        return {};
    // Of a text only its letters count, not the empty rest of its block.
    return QRectF({}, drawArea->farthest()) | textArea->written() | postItArea->area();
}

// ---- The document

BoardScale AnnotationsBoard::scaleFor(QSizeF size) const
{
    // In percent, a document is _targetPercentW units wide and 100 high: at 800 by 600 with a
    // width of 200 units, the scale is 4 and 6, so (10, 10) lies at (40, 60).
    return _usePercent ? BoardScale{ size.width() / _targetPercentW, size.height() / 100 } : BoardScale();
}

void AnnotationsBoard::setUsePercent(bool usePercent)
{
    _usePercent = usePercent;
    invalidateLayout();
}

void AnnotationsBoard::setTargetPercentW(double percent)
{
    _targetPercentW = percent;
    invalidateLayout();
}

void AnnotationsBoard::commitProperties()
{
    Component::commitProperties();
    if (_waiting)
        show(); // whoever lays the board out may ask how much room it needs
}

void AnnotationsBoard::layOut(QSizeF size)
{
    Component::layOut(size);
    _waiting ? show() : void(applyScale());
}

// Changes nothing while there is no drawArea or no valid scale. Only drawArea is asked for, so the
// other layers must have been added by then.
bool AnnotationsBoard::applyScale()
{
    const auto scale = scaleFor(size());
    if (!drawArea || !scale.isValid())
        return false;
    _scale = scale;
    spotArea->setScale(scale);
    textArea->setScale(scale);
    postItArea->setScale(scale);
    drawArea->setScale(scale);
    return true;
}

void AnnotationsBoard::setAnnotationsData(const XmlNode::Ptr& document)
{
    _drag.end();
    if (_editor)
        removeEditor(); // its text goes with the others
    // Starts out empty, so a null document or one without annotations clears the board.
    _waiting = AnnotationsVO();
    // A copy, as wrapping it below would otherwise change the caller's tree.
    auto whole = document ? document->deepCopy() : nullptr;
    if (whole && whole->isElement(u"annotations")) {
        // fromXML() is given the parent of "annotations", so a bare element gets one.
        const auto alone = std::exchange(whole, XmlNode::element("root"));
        whole->append(alone);
    }
    if (whole && whole->child(u"annotations")) {
        _waiting = AnnotationsVO::fromXML(*whole);
        _waiting->source = whole;
    }
    show();
}

void AnnotationsBoard::show()
{
    // _waiting stays filled, and layOut() or commitProperties() tries again.
    if (!applyScale())
        return;
    // Callers make sure that _waiting is filled. It is emptied here, so annotationsData() reads
    // the board from now on.
    const auto all = *std::exchange(_waiting, std::nullopt);
    _drag.end();
    hideFrame();
    _selected.reset();
    _hasNewSpot = false;
    armLayers();
    textArea->clear();
    postItArea->clear();
    drawArea->setElements(all);
    spotArea->setRecord(all.spotData);
    for (const auto& text : all.textDataArray)
        textArea->add(text);
    for (const auto& record : all.postItDataArray) {
        if (const auto made = std::dynamic_pointer_cast<AnnotationsBoardPostIt>(note->make()))
            addNote(made, record);
    }
    // Read back from the board rather than taken from the document, so that conversions alone
    // don't look like a change to annotationsData().
    _given = read();
    _given.source = all.source;
}

AnnotationsVO AnnotationsBoard::read() const
{
    return { drawArea->records(), drawArea->positions(), postItArea->records(), textArea->records(),
        spotArea->record() };
}

AnnotationsVO AnnotationsBoard::annotationsData() const
{
    if (_waiting)
        return *_waiting;
    if (!drawArea)
        return {};
    auto all = read();
    // Unchanged, the board gives back the state kept by show(), with its source; after a change
    // the fresh state comes without one.
    return all.isSame(_given) ? _given : all;
}

void AnnotationsBoard::update()
{
    dispatch(AnnotationsEvent(
        AnnotationsEvent::ANNOTATIONS_UPDATE, std::make_shared<AnnotationsVO>(annotationsData())));
}

} // namespace engine
