/*
 * Turns HTML into a label with gaps in which items can stand. Text that parses as XML is walked in
 * depth by Reader, which makes spans of its texts and asks box() for a span wherever an
 * exerciseitem stands. The finished label is then handed to hasPlaces().
 */
#include "engine/exercises/texts/HtmlTextDisplay.h"

#include "runtime/values/Xml.h"

using namespace runtime;

namespace engine {
namespace {

constexpr QSizeF UsualGap{ 60, 20 };

// Builds paragraphs from the nodes in their order.
class Reader {
public:
    using Box = std::function<TextSpan(const QString& id)>;

    explicit Reader(Box box)
        : _box(std::move(box))
    {
    }
    RichText read(const XmlNode& document)
    {
        walk(document, {});
        endParagraph();
        return std::move(_text);
    }

private:
    // Style and look are copies, so what an element changes holds for what is in it and not for
    // what follows it.
    void walk(const XmlNode& element, ParagraphStyle style, TextStyle look = {})
    {
        const auto& name = element.name();
        look.merge(styleOfTag(name));
        if (name == "li")
            style.hasBullet = true;
        const bool isParagraph = name == "span" || name == "p";
        // Paragraphs don't nest. A p that holds "a", a span with "b", and then "c" gives three:
        // the span's end closes the paragraph, and add() opens another for "c".
        if (isParagraph)
            beginParagraph(style);
        for (const auto& child : element.children()) {
            if (!child->isElement())
                addText(child->text(), look, style);
            else if (child->name() == "exerciseitem")
                add(_box(child->attribute(u"id")), style);
            else
                walk(*child, style, look);
        }
        if (isParagraph)
            endParagraph();
    }
    // Blanks between words count, those between paragraphs don't.
    void addText(const QString& text, const TextStyle& look, const ParagraphStyle& style)
    {
        // A blank between two bold words of a paragraph is kept; a line break between two
        // paragraphs finds none open and is dropped, or it would make an empty one.
        if (_isOpen || !text.trimmed().isEmpty())
            add({ text, look }, style);
    }
    void add(TextSpan span, const ParagraphStyle& style)
    {
        if (!_isOpen)
            beginParagraph(style);
        _text.paragraphs.back().spans.push_back(std::move(span));
    }
    void beginParagraph(const ParagraphStyle& style)
    {
        _text.paragraphs.push_back({ {}, style });
        _isOpen = true;
    }
    void endParagraph() { _isOpen = false; }

    Box _box;
    RichText _text;
    bool _isOpen = false;
};

} // namespace

HtmlTextDisplay::HtmlTextDisplay(const QString& html, RoomFor roomFor)
    : PlacedText(std::move(roomFor))
{
    // What isn't well formed is read as a plain text with styles, without gaps.
    const auto document = XmlNode::parse(html);
    auto text = make<RichLabel>(document ? read(*document) : RichText::fromMarkup(html));
    text->wish({ .left = 20, .right = 20, .top = 16 });
    hasPlaces(text);
}

RichText HtmlTextDisplay::read(const XmlNode& document) const
{
    // Each gap starts with the same size, whatever item will stand in it.
    return Reader([this](const QString& id) { return box(id, UsualGap); }).read(document);
}

} // namespace engine
