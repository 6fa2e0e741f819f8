/*
 * Turns plain text or simple markup into paragraphs of letters, each letter with its glyph, colour
 * and measures already worked out. Markup is parsed into a tree; the walk down that tree hands
 * each node its own copy of the style, so a change holds for the children and ends with the
 * element. Both ways lead to the adding of single characters, which takes from the allowance,
 * starts paragraphs and looks up glyphs. The flag _isEnded links these steps: a paragraph begins
 * only when something comes after the end of the last one.
 */
#include "FieldText.h"

#include "Twips.h"
#include "runtime/values/Xml.h"

#include <QRegularExpression>

#include <cmath>

namespace runtime::movies {
namespace {

// Some authors write all names in capitals.
QString attribute(const XmlNode& node, QStringView name)
{
    for (const auto& [known, value] : node.attributes()) {
        if (name.compare(known, Qt::CaseInsensitive) == 0)
            return value;
    }
    return {};
}

// In twips. None when the node doesn't have it.
std::optional<qreal> measure(const XmlNode& node, QStringView name)
{
    // In twips, so 500 pixels either way.
    constexpr qreal Most = 10'000;
    bool isNumber = false;
    const qreal pixels = attribute(node, name).toDouble(&isNumber);
    if (!isNumber || std::isnan(pixels))
        return std::nullopt;
    return std::clamp(pixels * TwipsPerPixel, -Most, Most);
}

FieldText::Align alignOf(const XmlNode& paragraph, FieldText::Align inherited)
{
    const auto name = attribute(paragraph, u"align").toLower();
    return name == "left"   ? FieldText::Align::Left
        : name == "right"   ? FieldText::Align::Right
        : name == "center"  ? FieldText::Align::Center
        : name == "justify" ? FieldText::Align::Justify
                            : inherited;
}

void applyFont(const XmlNode& font, FieldText::Style& style)
{
    if (const auto face = attribute(font, u"face"); !face.isEmpty())
        style.font.family = face;
    if (const auto size = measure(font, u"size")) {
        // A sign makes the size a change to the inherited one: with 240 twips, "+2" gives 240 + 40
        // = 280, while "2" gives 40. Too large a minus ends at zero. The front character exists
        // because measure() has found a number in the same attribute.
        const bool isRelative = QStringView(u"+-").contains(attribute(font, u"size").front());
        style.size = std::max(0.0, *size + (isRelative ? style.size : 0));
    }
    if (const QColor color(attribute(font, u"color")); color.isValid())
        style.color = color;
    style.spacing = measure(font, u"letterspacing").value_or(style.spacing);
    // Only zero or not matters here, so the conversion to twips does no harm: "1" becomes 20 and
    // turns kerning on, "0" turns it off.
    style.isKerned = measure(font, u"kerning").value_or(style.isKerned) != 0;
}

void applyFormat(const XmlNode& format, FieldText::Block& block)
{
    // The block indent has no field of its own and is added to the margin: a left margin of 10 and
    // a block indent of 5 give 200 + 100 = 300 twips. Without a margin of its own, a nested format
    // adds its indent to what it inherits.
    block.left
        = measure(format, u"leftmargin").value_or(block.left) + measure(format, u"blockindent").value_or(0);
    block.right = measure(format, u"rightmargin").value_or(block.right);
    block.indent = measure(format, u"indent").value_or(block.indent);
    block.leading = measure(format, u"leading").value_or(block.leading);
}

} // namespace

FieldText::FieldText(FontBook& fonts, Allowance& allowance, const Style& style)
    : _fonts(fonts)
    , _allowance(allowance)
    , _style(style)
{
}

void FieldText::add(const QString& text)
{
    add(text, _style);
}

void FieldText::addMarkup(const QString& markup)
{
    // An unclosed break would make the XML invalid. One that is closed already, as "<br />",
    // doesn't match and stays as it is.
    static const QRegularExpression Break("<br\\s*>", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression Tag("<[^>]*>");
    const auto closed = QString(markup).replace(Break, "<br/>");
    // The added element gives the markup the single root that XML needs. Markup that still can't
    // be parsed loses its tags and is shown in the field's own style.
    if (const auto root = XmlNode::parse("<field>" + closed + "</field>"))
        add(*root, _style);
    else
        add(QString(markup).remove(Tag));
}

void FieldText::add(const XmlNode& node, Style style)
{
    if (node.kind() != XmlNode::Kind::Element) {
        add(node.text(), style);
        return;
    }
    const auto name = node.name().toLower();
    const bool isParagraph = name == "p" || name == "li";
    if (name == "font")
        applyFont(node, style);
    else if (name == "textformat")
        applyFormat(node, style.block);
    else if (name == "b")
        style.font.isBold = true;
    else if (name == "i")
        style.font.isItalic = true;
    else if (name == "u")
        style.isUnderlined = true;
    else if (isParagraph)
        style.block.align = alignOf(node, style.block.align);
    else if (name == "br")
        add("\n", style);
    // Inherited as well, so that a paragraph inside a list item has a bullet too.
    style.block.hasBullet = style.block.hasBullet || name == "li";
    // Text that stands before a paragraph element must not run on into it. Nothing is started yet,
    // since the first character inside does that with its own, perhaps deeper, style.
    _isEnded = _isEnded || isParagraph;
    const auto before = _paragraphs.size();
    for (const auto& child : node.children())
        add(*child, style);
    if (!isParagraph)
        return;
    // No child has started a paragraph, so the element would otherwise leave no line at all.
    if (_paragraphs.size() == before)
        startParagraph(style); // an empty one
    _isEnded = true;
}

void FieldText::add(const QString& text, const Style& style)
{
    for (const auto code : QString(text).replace("\r\n", "\n").toUcs4())
        add(code, style);
}

void FieldText::add(char32_t code, const Style& style)
{
    if (!_allowance.take())
        return;
    if (_isEnded)
        startParagraph(style);
    // A line end only closes the paragraph. "a\n" thus gives one paragraph, but "a\n\nb" gives
    // three, because the second line end first starts an empty one.
    _isEnded = code == '\n' || code == '\r';
    if (_isEnded)
        return;

    const auto next = letter(code, style);
    if (!next)
        return;
    auto& letters = _paragraphs.back().letters;
    // Kerning belongs to a pair, so it changes the advance of the letter before, which is stored
    // already. Pairs from different fonts have no common table and are left alone.
    if (style.isKerned && !letters.empty() && letters.back().font == next->font)
        letters.back().advance += next->font->kerning(letters.back().code, code) * next->scale;
    letters.push_back(*next);
}

void FieldText::startParagraph(const Style& style)
{
    _paragraphs.push_back({ style.block });
    if (style.block.hasBullet)
        _paragraphs.back().bullet = letter(U'•', style);
}

std::optional<FieldText::Letter> FieldText::letter(char32_t code, const Style& style)
{
    // The order of the fonts decides: the first one that has the character wins, so neighbouring
    // letters may come from different fonts.
    for (const auto& font : _fonts.fontsOf(style.font)) {
        const int index = font->indexOf(code);
        if (index < 0)
            continue;
        const qreal scale = style.size / font->emSize();
        // The advance is rounded down to whole twips before the spacing is added: 600 units at a
        // size of 240 and an em of 1024 are 140.625, which gives 140.
        return Letter{ code, font.get(), font->glyph(index), style.color, scale,
            std::floor(font->advance(index) * scale) + style.spacing, font->ascent() * scale,
            font->descent() * scale, style.isUnderlined };
    }
    return std::nullopt;
}

} // namespace runtime::movies
