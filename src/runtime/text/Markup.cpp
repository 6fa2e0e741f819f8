/*
 * Turns a small HTML-like markup into paragraphs of styled spans, and such paragraphs back into
 * markup. Reading cuts the text at its tags: style tags go on a stack whose merged style applies
 * to the text that follows, while p and li end one paragraph and begin the next. Writing escapes
 * each span and wraps it in the tags that reading knows. A reader serves for one text only, since
 * its result is moved out.
 */
#include "runtime/text/RichText.h"

#include <QRegularExpression>

#include <algorithm>
#include <map>

namespace runtime {
namespace {

struct Align {
    const char* name;
    Qt::AlignmentFlag flag;
};
constexpr Align Aligns[] = { { "left", Qt::AlignLeft }, { "center", Qt::AlignHCenter },
    { "right", Qt::AlignRight }, { "justify", Qt::AlignJustify } };

constexpr int MaxSize = 500; // pixels; a larger one is a mistake

// ---- Reading

// A name, and its sign. Letters are written small; a name in capitals stands for the capital letter.
constexpr auto Signs
    = "lt < gt > amp & quot \" apos ' nbsp \u00A0 thinsp \u2009 ensp \u2002 emsp \u2003 shy \u00AD "
      "agrave à aacute á acirc â atilde ã auml ä aring å aelig æ ccedil ç egrave è eacute é ecirc ê euml ë "
      "igrave ì iacute í icirc î iuml ï ntilde ñ ograve ò oacute ó ocirc ô otilde õ ouml ö oslash ø oelig œ "
      "ugrave ù uacute ú ucirc û uuml ü yuml ÿ szlig ß iquest ¿ iexcl ¡ "
      "alpha α beta β gamma γ delta δ epsilon ε zeta ζ eta η theta θ iota ι kappa κ lambda λ mu μ nu ν xi ξ "
      "omicron ο pi π rho ρ sigma σ tau τ upsilon υ phi φ chi χ psi ψ omega ω micro µ "
      "laquo « raquo » lsquo ‘ rsquo ’ ldquo “ rdquo ” ndash – mdash — hellip … bull • middot · "
      "times × divide ÷ plusmn ± minus − ne ≠ le ≤ ge ≥ asymp ≈ infin ∞ radic √ frasl ⁄ "
      "frac12 ½ frac14 ¼ frac34 ¾ sup1 ¹ sup2 ² sup3 ³ deg ° permil ‰ larr ← rarr → harr ↔ "
      "euro € pound £ cent ¢ sect § copy © reg ® trade ™";

// The sign that "&name;" stands for; none for one that nobody knows.
QString signOf(const QString& name)
{
    // Built once, at the first call. The table is split at the plain space alone, so the no-break
    // and thin spaces in it survive as signs.
    static const auto signs = [] {
        const auto words = QString(Signs).split(' ');
        std::map<QString, QString> signs;
        for (qsizetype at = 0; at + 1 < words.size(); at += 2)
            signs.emplace(words[at], words[at + 1]);
        return signs;
    }();
    if (const auto found = signs.find(name.toLower()); found != signs.end())
        return name[0].isUpper() ? found->second.toUpper() : found->second;
    // A failed or overflowing toUInt gives 0, which is below the blank and so no sign. "#233" and
    // "#xE9" both give é; "#10" gives none, so no line feed comes in this way.
    const bool isHex = name.startsWith("#x", Qt::CaseInsensitive);
    const char32_t code = isHex ? name.sliced(2).toUInt(nullptr, 16) : name.sliced(1).toUInt();
    const bool isSign
        = name[0] == '#' && code >= ' ' && code <= QChar::LastValidCodePoint && !QChar::isSurrogate(code);
    return isSign ? QString::fromUcs4(&code, 1) : QString();
}

QString decoded(const QString& text)
{
    // One pass, so what was decoded is not decoded again: "&amp;lt;" becomes "&lt;" and stays so.
    // An unknown name is kept as written.
    static const QRegularExpression entity("&(#?[A-Za-z0-9]{1,10});");
    QString plain;
    qsizetype end = 0;
    for (auto found = entity.globalMatch(text); found.hasNext();) {
        const auto match = found.next();
        const auto sign = signOf(match.captured(1));
        plain += text.mid(end, match.capturedStart() - end) + (sign.isEmpty() ? match.captured() : sign);
        end = match.capturedEnd();
    }
    return plain + text.mid(end);
}

// The value of an attribute in what follows a tag's name; null without it.
QString attribute(const QString& attributes, const QString& name)
{
    // Each match takes a name with its whole value, so a "size=" inside a quoted title is not
    // taken for an attribute. One of the three value groups captures, and the last captured index
    // is that one. The first of two equal names wins.
    static const QRegularExpression pattern(R"re(([\w-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"']+)))re");
    for (auto found = pattern.globalMatch(attributes); found.hasNext();) {
        const auto match = found.next();
        if (match.captured(1).compare(name, Qt::CaseInsensitive) == 0)
            return decoded(match.captured(match.lastCapturedIndex()));
    }
    return {};
}

TextStyle fontStyle(const QString& attributes)
{
    TextStyle style;
    if (const auto face = attribute(attributes, "face"); !face.isEmpty())
        style.family = face;
    const auto size = attribute(attributes, "size"); // "+1" is none
    // toInt would read "+1" as 1, hence the check of the sign. "-1" is not above 0, "12px" is no
    // number and gives 0, and "900" is cut to 500.
    if (const auto pixels = size.toInt(); !size.startsWith('+') && pixels > 0)
        style.size = std::min(pixels, MaxSize);
    auto color = attribute(attributes, "color");
    // Hex digits may come without their sign: "336699" becomes "#336699".
    if (!color.isEmpty() && color[0].isDigit())
        color.prepend('#');
    if (QColor::isValidColor(color))
        style.color = QColor(color);
    return style;
}

TextStyle linkStyle(const QString& attributes)
{
    TextStyle style;
    if (const auto link = attribute(attributes, "href"); !link.isEmpty())
        style.link = link;
    if (const auto target = attribute(attributes, "target"); style.link && !target.isEmpty())
        style.linkTarget = target;
    return style;
}

struct StyleTag {
    const char* name;
    TextStyle (*style)(const QString& attributes);
};
constexpr StyleTag StyleTags[] = {
    { "b",
        [](const QString&) {
            return TextStyle{ .isBold = true };
        } },
    { "i",
        [](const QString&) {
            return TextStyle{ .isItalic = true };
        } },
    { "u",
        [](const QString&) {
            return TextStyle{ .isUnderlined = true };
        } },
    { "sup",
        [](const QString&) {
            return TextStyle{ .shift = TextStyle::Shift::Superscript };
        } },
    { "sub",
        [](const QString&) {
            return TextStyle{ .shift = TextStyle::Shift::Subscript };
        } },
    { "font", fontStyle },
    { "a", linkStyle },
};

const StyleTag* findTag(const QString& name)
{
    const auto found = std::find_if(
        std::begin(StyleTags), std::end(StyleTags), [&](auto& tag) { return name == tag.name; });
    return found == std::end(StyleTags) ? nullptr : found;
}

class MarkupReader {
public:
    RichText read(const QString& markup);

private:
    void readTag(const QString& name, const QString& attributes, bool isEnd);
    void addText(QString text); // as the markup holds it
    void append(const QString& text);
    void beginParagraph(bool hasBullet, const QString& align);
    void endParagraph();
    TextStyle currentStyle() const;

    struct Open {
        QString tag;
        TextStyle style;
    };
    static constexpr std::size_t MaxDepth = 50; // tags within tags; what is deeper has no style

    RichText _text;
    // The style tags now open, outermost first; p, li and unknown tags are not among them.
    std::vector<Open> _open;
    TextStyle _style;
    TextParagraph _paragraph;
    bool _isNamed = false; // the paragraph has a tag of its own
};

RichText MarkupReader::read(const QString& markup)
{
    // A quoted value may hold a > without ending the tag, and a < that begins no tag stays text,
    // as in "a < b". Comments and declarations match without a name, so readTag opens nothing for
    // them.
    static const QRegularExpression tag(
        R"re(<(?:[!?][^<>]*+|(/?)([A-Za-z]\w*+)((?:"[^"<]*"|'[^'<]*'|[^<>])*+))>)re");
    qsizetype end = 0;
    for (auto found = tag.globalMatch(markup); found.hasNext();) {
        const auto match = found.next();
        addText(markup.mid(end, match.capturedStart() - end));
        readTag(match.captured(2).toLower(), match.captured(3), !match.captured(1).isEmpty());
        end = match.capturedEnd();
    }
    addText(markup.mid(end));
    // With the next step this makes sure of at least one paragraph with one span: empty markup
    // gives a single empty span. After a closed paragraph the blank span is dropped by
    // endParagraph.
    if (_paragraph.spans.empty())
        _paragraph.spans.push_back({ {}, _style });
    _isNamed |= _text.paragraphs.empty(); // a text of nothing but blanks
    endParagraph();
    return std::move(_text);
}

void MarkupReader::readTag(const QString& name, const QString& attributes, bool isEnd)
{
    // Goes past addText, which would fold the line break into a blank.
    if (name == "br") {
        append("\n");
    } else if (name == "p" || name == "li") {
        // Start and end tags both close the current paragraph, so a p without an end tag ends at
        // the next one. _open is left alone: a style opened in one paragraph goes on in the next.
        endParagraph();
        if (!isEnd)
            beginParagraph(name == "li", attribute(attributes, "align"));
    } else if (isEnd) {
        // Takes out the innermost tag of this name and leaves those opened after it: b, i, end of
        // b leaves italic. The std::next is needed because a reverse iterator's base lies one
        // element further on.
        const auto last
            = std::find_if(_open.rbegin(), _open.rend(), [&](const Open& open) { return open.tag == name; });
        if (last != _open.rend())
            _open.erase(std::next(last).base());
        _style = currentStyle();
    } else {
        if (const auto* tag = findTag(name); tag && _open.size() < MaxDepth)
            _open.push_back({ name, tag->style(attributes) });
        _style = currentStyle();
        if (_paragraph.spans.size() == 1 && _paragraph.spans[0].text.isEmpty())
            _paragraph.spans[0].style = _style; // of an empty paragraph: what is typed there
    }
}

TextStyle MarkupReader::currentStyle() const
{
    TextStyle style;
    // Built anew each time, since a tag can leave the middle of the list and a merge cannot be
    // taken back.
    for (const auto& open : _open)
        style.merge(open.style);
    return style;
}

void MarkupReader::addText(QString text)
{
    // Lines of the markup are none of the text; blanks are kept as they stand.
    static const QRegularExpression lineEnd("(?<![ \\t])[ \\t]*+[\\r\\n]\\s*+");
    // "a", two blanks, a line feed, four blanks and "b" give "a b". Decoding comes after the
    // folding, so a blank written as "&#32;" at the start of a line is kept.
    append(decoded(text.replace(lineEnd, " ")));
}

void MarkupReader::append(const QString& text)
{
    auto& spans = _paragraph.spans;
    if (text.isEmpty())
        return;
    // A lone empty span only holds the style of an empty paragraph; real text replaces it.
    if (spans.size() == 1 && spans[0].text.isEmpty())
        spans.clear();
    if (!spans.empty() && spans.back().style == _style)
        spans.back().text += text;
    else
        spans.push_back({ text, _style });
}

void MarkupReader::beginParagraph(bool hasBullet, const QString& align)
{
    _paragraph = { { { {}, _style } } };
    if (hasBullet)
        _paragraph.style.hasBullet = true;
    for (const auto& known : Aligns) {
        if (align.compare(known.name, Qt::CaseInsensitive) == 0)
            _paragraph.style.align = known.flag;
    }
    _isNamed = true;
}

void MarkupReader::endParagraph()
{
    auto isBlank = [](const TextSpan& span) {
        return span.text.trimmed().isEmpty();
    };
    // Blanks around tags are no paragraph.
    const bool isBetween
        = !_isNamed && std::all_of(_paragraph.spans.begin(), _paragraph.spans.end(), isBlank);
    // No spans at all count as blank too, so the state left by an end tag is dropped. An empty p
    // is named and stays, while other text between paragraphs becomes a paragraph of its own.
    if (!isBetween)
        _text.paragraphs.push_back(std::move(_paragraph));
    _paragraph = {};
    _isNamed = false;
}

// ---- Writing

QString attributeText(const char* name, const QString& value)
{
    // Both values go in at once, so a "%2" within the value stays as it is. An escaped quote
    // cannot end the attribute, and attribute() decodes it again.
    return QString(" %1=\"%2\"").arg(name, value.toHtmlEscaped());
}

QString written(const TextSpan& span)
{
    const auto& style = span.style;
    // Escape first; the other way round the br tags would be escaped as well.
    auto text = span.text.toHtmlEscaped();
    text.replace("\n", "<br/>");

    // Wraps what is there so far, so the last call is outermost: bold red text becomes font around
    // b around the text.
    auto enclose = [&](const QString& name, const QString& attributes) {
        text = '<' + name + attributes + '>' + text + "</" + name + '>';
    };
    if (style.shift == TextStyle::Shift::Superscript)
        enclose("sup", {});
    if (style.shift == TextStyle::Shift::Subscript)
        enclose("sub", {});
    if (style.isUnderlined.value_or(false))
        enclose("u", {});
    if (style.isItalic.value_or(false))
        enclose("i", {});
    if (style.isBold.value_or(false))
        enclose("b", {});
    if (const auto link = style.link.value_or(QString()); !link.isEmpty()) {
        const auto target = style.linkTarget.value_or(QString());
        enclose("a", attributeText("href", link) + (target.isEmpty() ? "" : attributeText("target", target)));
    }
    QString font;
    if (style.family)
        font += attributeText("face", *style.family);
    if (style.size)
        font += attributeText("size", QString::number(*style.size));
    if (style.color)
        font += attributeText("color", style.color->name());
    if (!font.isEmpty())
        enclose("font", font);
    return text;
}

} // namespace

TextStyle styleOfTag(const QString& name)
{
    // Without attributes "font" and "a" give an empty style, as an unknown name does. The name
    // must be in lower case, because findTag compares exactly.
    const auto* tag = findTag(name);
    return tag ? tag->style({}) : TextStyle();
}

RichText RichText::fromMarkup(const QString& markup)
{
    static const QRegularExpression controls("[\\x00-\\x08\\x0B\\x0C\\x0E-\\x1F]+");
    return MarkupReader().read(QString(markup).remove(controls));
}

QString RichText::toMarkup() const
{
    QString markup;
    for (const auto& paragraph : paragraphs) {
        const QString name = paragraph.style.hasBullet.value_or(false) ? "li" : "p";
        markup += '<' + name;
        for (const auto& align : Aligns) {
            // An unset alignment equals none of the flags, so no attribute is written and reading
            // leaves it unset again.
            if (paragraph.style.align == align.flag)
                markup += attributeText("align", align.name);
        }
        markup += '>';
        for (const auto& span : paragraph.spans)
            markup += written(span);
        markup += "</" + name + '>';
    }
    return markup;
}

} // namespace runtime
