#include "FieldText.h"

#include "Twips.h"
#include "runtime/values/Xml.h"

#include <QRegularExpression>

namespace runtime::movies {
namespace {

FieldText::Align alignOf(const QString& name, FieldText::Align inherited)
{
    return name == "left"   ? FieldText::Align::Left
        : name == "right"   ? FieldText::Align::Right
        : name == "center"  ? FieldText::Align::Center
        : name == "justify" ? FieldText::Align::Justify
                            : inherited;
}

void apply(const XmlNode& font, FieldText::Style& style)
{
    style.font.family = font.attribute(u"face", style.font.family);
    const auto size = font.attribute(u"size");
    const bool isRelative = size.startsWith('+') || size.startsWith('-');
    if (!size.isEmpty())
        style.size
            = std::clamp(size.toDouble() * TwipsPerPixel + (isRelative ? style.size : 0), 0.0, 10'000.0);
    if (const QColor color(font.attribute(u"color")); color.isValid())
        style.color = color;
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
    static const QRegularExpression Break("<br\\s*>", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression Tag("<[^>]*>");
    const auto closed = QString(markup).replace(Break, "<br/>");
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
        apply(node, style);
    else if (name == "b")
        style.font.isBold = true;
    else if (name == "i")
        style.font.isItalic = true;
    else if (isParagraph)
        style.align = alignOf(node.attribute(u"align"), style.align);
    else if (name == "br")
        add("\n", style);
    for (const auto& child : node.children())
        add(*child, style);
    _isEnded = _isEnded || isParagraph;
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
        _paragraphs.push_back({ style.align, {} });
    _isEnded = code == '\n' || code == '\r';
    if (_isEnded)
        return;

    for (const auto& font : _fonts.fontsOf(style.font)) {
        const int index = font->indexOf(code);
        if (index < 0)
            continue;
        const qreal scale = style.size / font->emSize();
        _paragraphs.back().letters.push_back({ font->glyph(index), style.color, scale,
            font->advance(index) * scale, font->ascent() * scale, font->descent() * scale, code == ' ' });
        return;
    }
}

} // namespace runtime::movies
