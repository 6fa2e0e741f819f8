#pragma once

#include "engine/board/AnnotationsEvent.h"
#include "engine/board/AnnotationsVO.h"
#include "engine/board/BoardText.h"
#include "engine/board/DrawArea.h"
#include "engine/board/PostItArea.h"
#include "engine/board/ResizerTool.h"
#include "engine/board/SpotArea.h"
#include "engine/board/ToolProperties.h"
#include "runtime/values/Value.h"

namespace engine {

class DravelleExtendedRichTextEditor;

// A clear sheet over a page, a picture or an exercise, on which the user draws and writes. It knows nothing
// of what lies beneath. Tools bars arm its tools; whoever shows it gives it a document and takes it back.
//
//     board->setAnnotationsData(document);
//     board->listen(AnnotationsEvent::ANNOTATIONS_UPDATE, this, &Player::storeLater);
//     … board->annotationsData().toXML() …
//
// While a note or a text is typed, text::Change bubbles instead: that is in the document, too.
class AnnotationsBoard : public runtime::Component {
public:
    static inline const runtime::EventType TEXT_EDITING_ENABLED = "textEditingEnabled"; // its editor opened

    template <class T>
    using Part = runtime::SkinPart<T>;
    Part<runtime::View> sensibleArea{ *this, "sensibleArea", runtime::Need::Required }; // under the tools
    Part<SpotArea> spotArea{ *this, "spotArea", runtime::Need::Required };
    Part<BoardTextArea> textArea{ *this, "textArea", runtime::Need::Required };
    Part<PostItArea> postItArea{ *this, "postItArea", runtime::Need::Required };
    Part<DrawArea> drawArea{ *this, "drawArea", runtime::Need::Required };
    Part<ResizerTool> resizerTool{ *this, "resizerTool", runtime::Need::Required };
    Part<runtime::View> textEditorArea{ *this, "textEditorArea", runtime::Need::Required };
    Part<runtime::ViewFactory> note{ *this, "note", runtime::Need::Required };

    AnnotationsBoard();
    ~AnnotationsBoard() override;
    QStringList styleClasses() const override { return { "AnnotationsBoard" }; }

    // The tools. Each ends the one before.
    void disableAll(); // none: the board takes no press
    void toolsDisable(); // the pointer, which moves what is drawn
    void toolDraw(const ToolProperties& tool); // pencil, marker or line
    void toolShape(const ToolProperties& tool); // square or round
    void toolSpot(const ToolProperties& tool); // square or round
    void toolPostIt(const ToolProperties& tool);
    void toolText(const ToolProperties& tool);
    void toolEraser();
    void toolTrash(); // removes everything at once

    // Ends what is being written, and keeps it. To be called before what lies beneath goes.
    void closeTextEditor();
    const std::shared_ptr<BoardText>& richTextElement() const { return _selected; }
    void stopTextEditing(); // no text block is selected any longer

    // What the hand draws, moves or resizes stays on the board, though the hand itself runs on; else it may
    // end beside it.
    void setEndsAtEdge(bool ends);
    QRectF usedArea() const; // all that has to be in sight, in pixels; of texts what is written

    // Places are kept in pixels, or in percent of the board's size, of which the width may be 200.
    bool usePercent() const { return _usePercent; }
    void setUsePercent(bool usePercent);
    double targetPercentW() const { return _targetPercentW; }
    void setTargetPercentW(double percent);
    void setSymbolsList(const runtime::Value& symbols) { _symbolsList = symbols; } // special characters

    // In place of all that is there; none: an empty board. What nobody changes is given back as it was. Other
    // documents hold nothing but the element `annotations`, which may be given alone.
    void setAnnotationsData(const runtime::XmlNode::Ptr& document);
    AnnotationsVO annotationsData() const;

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    void layOut(QSizeF size) override;
    void leftStage() override;

private:
    enum class Mode { None, Pointer, Eraser, Draw, Spot, Note, Text, Idle };

    void enter(Mode mode, const ToolProperties& tool = {});
    void armLayers();
    void follow(const runtime::PointerDrag::Handler& moved, const runtime::PointerDrag::Handler& ended);

    void pressBoard(runtime::PointerEvent& press);
    void clickBoard(runtime::PointerEvent& click);
    void drawSpot(QPointF start);
    void dragElement(runtime::PointerEvent& press);
    void clickElement(runtime::PointerEvent& click);
    void clickSpot(runtime::PointerEvent& click);
    void placeNote(QPointF point);
    void addNote(const std::shared_ptr<AnnotationsBoardPostIt>& note, const NoteRecord& record);

    using Resize = std::function<void(const QRectF&)>;
    void frame(QPointF place, const QRectF& box, Resize resize, QSizeF least = ResizerTool::AnySize);
    void frameElement(runtime::PointerEvent& click);
    void frameSpot();
    void hideFrame();

    void dragText(runtime::PointerEvent& press);
    void clickText(runtime::PointerEvent& click);
    void moveText(BoardText& text, QPointF corner);
    void resizeText(BoardText& text, const QRectF& box);
    TextRecord newText(const QString& markup) const;
    void openEditor(const std::shared_ptr<BoardText>& text); // none: for a new one
    void writeText();
    void keepText();
    void dropText();
    void removeEditor();

    BoardScale scaleFor(QSizeF size) const;
    bool applyScale(); // false: there is nothing to measure with yet
    void show();
    AnnotationsVO read() const;
    void update();

    Mode _mode = Mode::None;
    bool _endsAtEdge = false;
    bool _hasNewSpot = false; // drawn by hand, and no other tool was armed since: it can be resized
    ToolProperties _tool;
    runtime::PointerDrag _drag{ *this };
    Resize _resize; // of what the frame stands around
    int _framedElement = -1; // when it is a drawn one

    std::shared_ptr<BoardText> _selected;
    std::shared_ptr<DravelleExtendedRichTextEditor> _editor; // while it is open
    std::shared_ptr<BoardText> _edited; // in it; none as long as nothing is written there
    bool _isNewText = false;
    QPointF _textPlace; // of a new text

    bool _usePercent = false;
    double _targetPercentW = 100;
    BoardScale _scale; // of what is there
    runtime::Value _symbolsList;

    std::optional<AnnotationsVO> _waiting; // until the board has a size and a skin
    AnnotationsVO _given; // as it was shown first
};

} // namespace engine
