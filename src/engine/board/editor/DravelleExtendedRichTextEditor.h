#pragma once

#include "engine/board/editor/ColorPicker.h"
#include "engine/board/editor/CustomDropDown.h"
#include "engine/board/editor/LinkRow.h"
#include "engine/board/editor/SymbolPanel.h"
#include "runtime/components/MoveHandle.h"
#include "runtime/text/RichTextField.h"

namespace engine {

// The panel in which the text of one text block is written. It opens over the board, takes and gives the
// markup of the block, and says how it ended: whoever opened it closes it then.
//
//     _editor = std::make_shared<DravelleExtendedRichTextEditor>();
//     _editor->setHtmlText(block.markup);
//     _editor->listen(DravelleExtendedRichTextEditor::Save, this, &Board::keepText);
//     _editor->open(*textEditorArea, true);
class DravelleExtendedRichTextEditor : public runtime::Popup {
public:
    static inline const runtime::EventType Save = "save";
    static inline const runtime::EventType Cancel = "cancel"; // the block goes
    static inline const runtime::EventType Change = "change"; // of a style, or by a special character

    // How a text looks where its markup doesn't say so, here and on the board.
    static constexpr double TextSize = runtime::theme::BodyText;
    static constexpr QColor TextColor = runtime::theme::rgb(0);

    DravelleExtendedRichTextEditor();
    QStringList styleClasses() const override { return { "DravelleExtendedRichTextEditor", "Popup" }; }

    QString text() const { return _textArea->text(); }
    void setText(const QString& text);
    QString htmlText() const; // the very one that was set, unless something changed
    void setHtmlText(const QString& markup);
    void setSymbolsList(const runtime::Value& sets); // special characters, as a list of XML elements
    void setDefaultLinkProtocol(const QString& protocol) { _linkRow->setDefaultProtocol(protocol); }

    // "save", or "cancel" when nothing is written: for a press outside, and before the page goes.
    void finish();

    runtime::RichTextField& textArea() const { return *_textArea; }

protected:
    void settle(QSizeF window) override;
    void styleChanged(const QString& name) override; // "textAreaStyleName" dresses the text area

private:
    void makeTools();
    void makeTextArea();
    std::shared_ptr<runtime::Button> addTool(
        std::shared_ptr<runtime::Button> tool, const QString& name, const QString& tip);
    std::shared_ptr<runtime::ToggleButton> addToggle(
        const QString& name, const QString& look, const QString& tip);
    void addStyleToggle(const QString& name, const QString& look, const QString& tip,
        std::optional<bool> runtime::TextStyle::*part);
    void addAlignments();
    std::shared_ptr<runtime::View> addHandle(runtime::View& line);

    void setStyle(const runtime::TextStyle& style);
    void setParagraphStyle(const runtime::ParagraphStyle& style);
    void setLink(const QString& address);
    void removeLink();
    void insertSymbol(const QString& symbol);
    void endTyping();
    void changed();
    void refreshTools();
    QRectF reach() const;
    void resizeText();

    struct StyleToggle {
        std::shared_ptr<runtime::ToggleButton> button;
        std::optional<bool> runtime::TextStyle::*part;
    };
    struct Alignment {
        std::shared_ptr<runtime::ToggleButton> button;
        Qt::AlignmentFlag align;
    };

    QString _markup; // as it was set
    runtime::RichText _read; // what that stands for
    bool _isAnswered = false;

    std::shared_ptr<runtime::View> _tools;
    std::shared_ptr<CustomDropDown> _sizes;
    std::shared_ptr<ColorPicker> _colors;
    std::vector<StyleToggle> _styles;
    runtime::ToggleGroup _alignGroup;
    std::vector<Alignment> _alignments;
    std::shared_ptr<runtime::ToggleButton> _bullet;
    std::shared_ptr<runtime::ToggleButton> _linkToggle;
    std::shared_ptr<runtime::ToggleButton> _symbolToggle;
    std::shared_ptr<LinkRow> _linkRow;
    std::shared_ptr<SymbolPanel> _symbols;
    std::shared_ptr<runtime::RichTextField> _textArea;
    runtime::RichTextField::Range _selection; // that the tools show
    runtime::MoveHandle _handle{ *this };
    runtime::PointerDrag _resizing{ *this };
    QSizeF _window; // in which the panel was centred
};

} // namespace engine
