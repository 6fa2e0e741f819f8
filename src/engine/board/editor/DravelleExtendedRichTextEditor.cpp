/*
 * Builds a floating panel of tools over a rich-text field and keeps the two in step. News of a
 * selection or a change in the field reaches refreshTools(), which remembers the range in
 * _selection and sets the tools to its style. A pressed tool goes the other way: its style is
 * written to _selection, then changed() refreshes the tools and sends Change. The panel ends with
 * Save or Cancel, from a button or from finish(), and _isAnswered keeps that to one answer. The
 * tools and the field must both exist before the first refreshTools().
 */
#include "engine/board/editor/DravelleExtendedRichTextEditor.h"

#include "engine/board/editor/EditorLooks.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/popups/PopupSkins.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {
namespace {

// These texts are matched against the size of the selection and parsed back to a number when one
// is chosen, so each must be a plain whole number.
const QStringList FontSizes{ "8", "10", "12", "14", "16", "18", "20", "24", "28", "32", "36", "48", "72" };
constexpr double Width = 640, MinWidth = 600;
constexpr double ToolSize = 36;
constexpr double TextHeight = 184, MinTextHeight = 80; // 300 with the tools and the handle
constexpr double LowestTop = 300; // of the panel, however high the window is
constexpr double HandleHeight = 32;
constexpr QColor LinkColor = theme::rgb(0x0000FF);

void addSkin()
{
    once([] {
        skins::add("RichTextEditorSkin", [] { return std::make_shared<PopupSkin>(theme::Step); });
        StyleSheet::shared().addDefaults({ { "DravelleExtendedRichTextEditor", "RichTextEditorSkin" } });
    });
}

} // namespace

DravelleExtendedRichTextEditor::DravelleExtendedRichTextEditor()
{
    addEditorLooks();
    addSkin();
    wish({ .width = Width });
    content().setLayout(column({ .across = Align::Stretch }));
    makeTools();
    makeTextArea();
    // Given as a function because the limits depend on the window and on the panel's size, and
    // both change later.
    _handle.setBounds([this] { return reach(); });

    // These listeners are added in the constructor, so before an owner can add its own. They also
    // serve the answers that finish() sends, which is how _isAnswered gets set on that path too.
    for (const auto type : { Save, Cancel })
        listen(type, this, [this] {
            _isAnswered = true;
            endTyping(); // before others take the text
        });
    listen(popup::PressOutside, this, &DravelleExtendedRichTextEditor::finish);
    listen(popup::Close, this, &DravelleExtendedRichTextEditor::finish); // by the back key, or with the page
    listen(popup::Open, &*_textArea, [this] { _textArea->takeFocus(); });
    // Gives _markup, _read and _selection their first values and sets the tools to an empty text.
    // It has to come after makeTools() and makeTextArea(), whose parts it uses.
    setText({});
}

// ---- The tools

std::shared_ptr<Button> DravelleExtendedRichTextEditor::addTool(
    std::shared_ptr<Button> tool, const QString& name, const QString& tip)
{
    tool->setName(name);
    tool->setToolTip(tip);
    tool->wish({ .height = ToolSize, .minWidth = ToolSize });
    return _tools->add(std::move(tool));
}

std::shared_ptr<ToggleButton> DravelleExtendedRichTextEditor::addToggle(
    const QString& name, const QString& look, const QString& tip)
{
    auto toggle = std::make_shared<ToggleButton>();
    toggle->setSkinName(look);
    addTool(toggle, name, tip);
    return toggle;
}

// One toggle serves one yes-or-no part of TextStyle, named by a member pointer. Bold, for
// instance, writes a style in which only isBold is set, so size, colour and link are not part of
// the request. The same pair of button and part is kept in _styles, by which refreshTools() reads
// the state back.
void DravelleExtendedRichTextEditor::addStyleToggle(
    const QString& name, const QString& look, const QString& tip, std::optional<bool> TextStyle::*part)
{
    auto toggle = addToggle(name, look, tip);
    // The listener captures a raw pointer: a shared one, held by the toggle's own listener, would
    // keep the toggle alive for good.
    toggle->listen(toggle::Change, this, [this, part, button = toggle.get()] {
        TextStyle style;
        style.*part = button->isSelected();
        setStyle(style);
    });
    _styles.push_back({ toggle, part });
}

void DravelleExtendedRichTextEditor::addAlignments()
{
    const struct {
        const char* name;
        const char* look;
        const char* tip;
        Qt::AlignmentFlag align;
    } alignments[] = {
        { "left", "RichTextAlignLeftButton", "Aligner à gauche", Qt::AlignLeft },
        { "center", "RichTextAlignCenterButton", "Centrer", Qt::AlignHCenter },
        { "right", "RichTextAlignRightButton", "Aligner à droite", Qt::AlignRight },
        { "justify", "RichTextAlignJustifyButton", "Justifier", Qt::AlignJustify },
    };
    auto bar = std::make_shared<View>();
    bar->setLayout(row({ .gap = 1 }));
    for (const auto& [name, look, tip, align] : alignments) {
        auto toggle = addToggle(name, look, QString::fromUtf8(tip));
        bar->add(toggle);
        // A click comes from the user only, so when refreshTools() selects a button through the
        // group, no alignment is written back to the text.
        toggle->listen(
            pointer::Click, this, [this, align = align] { setParagraphStyle({ .align = align }); });
        _alignGroup.add(*toggle);
        _alignments.push_back({ toggle, align });
    }
    _tools->add(bar);
}

void DravelleExtendedRichTextEditor::makeTools()
{
    auto plate = content().make<Plate>(theme::Graphite, theme::Corner);
    plate->setLayout(column({ .padding = { 8, 8, 8, 8 }, .across = Align::Stretch }));
    plate->setKeepsFocus(true); // a tablet's keyboard stays while tools are pressed
    _tools = plate->make<View>();
    _tools->setLayout(row({ .gap = 4, .across = Align::Center }));

    _sizes = std::make_shared<CustomDropDown>();
    _sizes->setDataProvider(FontSizes);
    _sizes->setWidth(64);
    _sizes->listen(CustomDropDown::Close, this, [this] {
        // An empty label parses to 0 and changes nothing; "12" gives 12.
        if (const auto size = _sizes->selectedItem().toInt(); size > 0)
            setStyle({ .size = size });
    });
    addTool(_sizes, "fontSizeCombo", "Taille des lettres");
    _colors = std::make_shared<ColorPicker>();
    _colors->listen(ColorPicker::Change, this, [this] { setStyle({ .color = _colors->selectedColor() }); });
    addTool(_colors, "colorPicker", "Couleur des lettres");

    addStyleToggle("boldButton", "RichTextBoldButton", "Gras", &TextStyle::isBold);
    addStyleToggle("italicButton", "RichTextItalicButton", "Italique", &TextStyle::isItalic);
    addStyleToggle("underlineButton", "RichTextUnderlineButton", "Souligné", &TextStyle::isUnderlined);
    addAlignments();
    _bullet = addToggle("bulletButton", "RichTextDottedListButton", "Liste à puces");
    _bullet->listen(
        toggle::Change, this, [this] { setParagraphStyle({ .hasBullet = _bullet->isSelected() }); });

    // The link row and, further down, the symbol panel are children of the plate and not of
    // _tools, so they open beneath the line of buttons.
    _linkRow = plate->make<LinkRow>();
    _linkRow->show(false);
    _linkRow->listen(LinkRow::Set, this, [this](Event& event) { setLink(event.info().toText()); });
    _linkToggle = addToggle("linkButton", "RichTextLinkButton", "Lien");
    _linkToggle->listen(toggle::Change, this, [this] {
        _linkRow->show(_linkToggle->isSelected());
        // Without a selection showLink() has disabled the field, and the row shows its hint
        // instead.
        if (_linkToggle->isSelected() && !_selection.isEmpty())
            _linkRow->field().takeFocus(); // else the address replaces the words that it belongs to
    });

    _symbols = plate->make<SymbolPanel>();
    _symbols->show(false);
    _symbols->listen(
        SymbolPanel::Insert, this, [this](Event& event) { insertSymbol(event.info().toText()); });
    _symbolToggle = addToggle("specialCharactersButton", "RichTextSpecialCharButton", "Caractères spéciaux");
    // Stays hidden until setSymbolsList() brings at least one set.
    _symbolToggle->show(false);
    _symbolToggle->listen(toggle::Change, this, [this] { _symbols->show(_symbolToggle->isSelected()); });

    // The handle asks for all the width that is left, which pushes the two buttons added after it
    // to the far end of the line. Tools that belong on the left must be added before it.
    addHandle(*_tools)->setHeight(ToolSize);
    // These buttons only announce the answer. The constructor's listeners finish the typing, and
    // closing is left to whoever opened the panel.
    auto addEnd = [this](const QString& name, const QString& look, const QString& tip, EventType type) {
        auto button = addTool(std::make_shared<Button>(), name, tip);
        button->setSkinName(look);
        button->listen(pointer::Click, this, [this, type] { dispatch(type); });
    };
    addEnd("deleteTextEditorButton", "RichTextDeleteButton", "Supprimer ce texte", Cancel);
    addEnd("closeTextEditorButton", "RichTextCloseButton", "Terminer", Save);
}

// Empty room by which the panel is moved.
std::shared_ptr<View> DravelleExtendedRichTextEditor::addHandle(View& line)
{
    auto handle = line.make<Plate>();
    handle->wish({ .percentWidth = 100 });
    handle->setName("moveHandle");
    _handle.addGrip(*handle);
    return handle;
}

void DravelleExtendedRichTextEditor::makeTextArea()
{
    _textArea = content().make<RichTextField>();
    _textArea->setTextSize(TextSize);
    _textArea->setTextColor(TextColor);
    _textArea->setHeight(TextHeight);
    _textArea->setKeepsSelection(true); // while its link is typed
    // Moving the caret and editing can both change what the tools have to show, so both lead to
    // the same refresh.
    _textArea->listen(text::Select, this, &DravelleExtendedRichTextEditor::refreshTools);
    _textArea->listen(text::Change, this, &DravelleExtendedRichTextEditor::refreshTools);

    auto foot = content().make<View>();
    foot->setLayout(row({ .across = Align::Center }));
    addHandle(*foot)->setHeight(HandleHeight);
    auto corner = foot->make<Plate>();
    corner->setName("resizeIcon");
    corner->resizeTo(HandleHeight, HandleHeight);
    corner->make<Icon>("resize", 20, theme::SecondaryText)->centerInParent();
    corner->listen(pointer::Press, this, &DravelleExtendedRichTextEditor::resizeText);
}

// ---- The text

void DravelleExtendedRichTextEditor::setText(const QString& text)
{
    setHtmlText(RichText::plain(text).toMarkup());
}

void DravelleExtendedRichTextEditor::setHtmlText(const QString& markup)
{
    // The text is read back from the field after it was set, and this goes into _read. Whatever
    // the field itself does to the markup on the way in is then not taken for an edit by the user.
    _textArea->setRichText(RichText::fromMarkup(markup));
    _markup = markup;
    _read = _textArea->richText();
    refreshTools();
}

QString DravelleExtendedRichTextEditor::htmlText() const
{
    // Contents are compared, with no flag for edits. A letter that is typed and deleted again
    // leaves the text equal to _read, and the caller gets its own string back, not a newly written
    // one.
    const auto written = _textArea->richText();
    return written == _read ? _markup : written.toMarkup();
}

void DravelleExtendedRichTextEditor::setSymbolsList(const Value& sets)
{
    _symbols->setSets(sets);
    _symbolToggle->show(!_symbols->isEmpty());
}

// May run twice for one ending. A press outside with "abc" in the field sends Save, and the
// constructor's listener sets _isAnswered; when the owner then closes the panel, popup::Close
// leads here again and nothing more is sent. The typing is ended first, because text() decides
// between Save and Cancel and must include the last word.
void DravelleExtendedRichTextEditor::finish()
{
    endTyping();
    if (!_isAnswered)
        dispatch(text().isEmpty() ? Cancel : Save);
}

// A word that is still being composed belongs to the text, and so does an address that isn't applied yet.
void DravelleExtendedRichTextEditor::endTyping()
{
    // Only a focus inside the panel is given up; one that lies elsewhere is not this panel's to
    // take. Before the panel is on a stage there is none to ask.
    if (stage() && contains(stage()->focus()))
        stage()->setFocus(nullptr);
    // Covers an address that losing the focus did not apply. If it did, LinkRow has forgotten it
    // already and this does nothing.
    _linkRow->applyTyped();
}

// ---- Writing

void DravelleExtendedRichTextEditor::setStyle(const TextStyle& style)
{
    // The range is the one that the tools show. The focus goes back to the text last, so that the
    // user can type on after pressing a tool.
    _textArea->setStyle(_selection, style);
    changed();
    _textArea->takeFocus();
}

void DravelleExtendedRichTextEditor::setParagraphStyle(const ParagraphStyle& style)
{
    _textArea->setParagraphStyle(_selection, style);
    changed();
    _textArea->takeFocus();
}

void DravelleExtendedRichTextEditor::insertSymbol(const QString& symbol)
{
    _textArea->insert(symbol);
    changed();
    _textArea->takeFocus();
}

// Reached through LinkRow::Set, by a button, by Enter, or in the middle of refreshTools() when a
// typed address is still open. In that last case _selection is still the former range, which is
// the one that the address was typed for.
void DravelleExtendedRichTextEditor::setLink(const QString& address)
{
    if (address.isEmpty())
        removeLink();
    else
        _textArea->setStyle(_selection,
            { .isUnderlined = true, .color = LinkColor, .link = address, .linkTarget = "_blank" });
    changed();
    if (stage() && stage()->focus()) // else the field is losing it to somebody
        _textArea->takeFocus();
}

void DravelleExtendedRichTextEditor::removeLink()
{
    // Both parts are set, to an empty text: that takes a link off, whereas a part without a value
    // would say nothing about it.
    TextStyle none{ .link = QString(""), .linkTarget = QString("") };
    if (_textArea->styleOf(_selection).link.value_or(QString()).isEmpty()) {
        _textArea->setStyle(_selection, none); // of several links, or of none
        return;
    }
    // All of the link goes, also what isn't selected of it.
    auto run = _textArea->linkAround(_selection.from);
    // A selection that begins just behind the last letter of a link may find none at its start.
    // One position further back lies inside it: for a link on letters 4 to 8, position 9 falls
    // back to 8.
    if (run.isEmpty())
        run = _textArea->linkAround(_selection.from - 1);
    none.isUnderlined = false;
    none.color = TextColor;
    _textArea->setStyle(run, none);
    // Leaves only a caret where the selection began. The refresh in changed() then finds an empty
    // selection and disables the address field.
    _textArea->select({ _selection.from, _selection.from });
}

void DravelleExtendedRichTextEditor::changed()
{
    // The tools are refreshed before Change goes out, so its listeners find _selection and the
    // buttons up to date.
    refreshTools();
    dispatch(Change);
}

// Copies the state of the text to the tools. The first two steps must keep their order:
// applyTyped() can call setLink(), which writes to _selection, and that has to be the old range
// still. It can also lead back in here through changed(), but LinkRow forgets the address before
// it sends it, so the inner call finds nothing to apply.
void DravelleExtendedRichTextEditor::refreshTools()
{
    _linkRow->applyTyped(); // to what was selected until now
    _selection = _textArea->selection();

    const auto style = _textArea->styleOf(_selection);
    // A size of 12 becomes "12" and selects index 2. An unset size, or one that FontSizes lacks,
    // such as 13, selects nothing and leaves the label empty.
    _sizes->setSelectedItem(style.size ? QString::number(*style.size) : QString());
    _colors->setSelectedColor(style.color.value_or(TextColor));
    for (const auto& [button, part] : _styles)
        button->setSelected((style.*part).value_or(false));
    _linkRow->showLink(style.link.value_or(QString()), !_selection.isEmpty());

    const auto paragraph = _textArea->paragraphStyleOf(_selection);
    _bullet->setSelected(paragraph.hasBullet.value_or(false));
    for (const auto& [button, align] : _alignments) {
        if (paragraph.align == align)
            _alignGroup.select(button.get());
    }
}

void DravelleExtendedRichTextEditor::styleChanged(const QString& name)
{
    Popup::styleChanged(name);
    if (name == "textAreaStyleName")
        _textArea->setStyleName(style(name).toText());
}

// ---- Place and size

void DravelleExtendedRichTextEditor::settle(QSizeF window)
{
    // The first call always goes on, since a new QSizeF is invalid and equals no real window.
    // Later calls place the panel again only when the window has changed its size.
    if (std::exchange(_window, window) == window)
        return; // it stands where the user has put it
    const auto device = PlatformInfo::current();
    // Shrinks the panel to the window's width if the device's scale would make it wider: 640 in a
    // window of 480 gives at most 0.75.
    setScale(std::min(device.screenScale() * device.scaleFactor(), window.width() / width()));
    const auto spare = window - size() * scaleX();
    // With 700 to spare in height the middle would be at 350, and LowestTop makes it 300. If the
    // panel is higher than the window, the negative rest becomes 0 and the tools at the top stay
    // in view.
    moveTo(std::round(spare.width() / 2), std::round(std::clamp(spare.height() / 2, 0.0, LowestTop)));
    // The place is fixed by left and top, and both centrings are unset so that they don't compete
    // with it.
    wish({ .left = x(), .top = y(), .horizontalCenter = Unset, .verticalCenter = Unset });
}

// Some of it stays within reach.
QRectF DravelleExtendedRichTextEditor::reach() const
{
    const auto size = this->size() * scaleX();
    // These are limits for the whole panel, not for its corner. On the left its right edge stops
    // at 2 * Touch; on the right and at the bottom one Touch of it stays inside; its top can't
    // leave the window, as the tools are there.
    return QRectF({}, _window)
        .adjusted(
            2 * theme::Touch - size.width(), 0, size.width() - theme::Touch, size.height() - theme::Touch);
}

// The corner sits at the lower right, so the pointer's position, measured from the field's top
// left, is the size wanted. A height of 50 becomes 80, and 200 stays 200. The field gets the
// height but the panel gets the width, hence the added step for either side.
void DravelleExtendedRichTextEditor::resizeText()
{
    _resizing.begin([this](PointerEvent& move) {
        const auto size = move.pointIn(*_textArea);
        _textArea->setHeight(std::max(MinTextHeight, size.y()));
        setWidth(std::max(MinWidth, size.x() + 2 * theme::Step));
    });
}

} // namespace engine
