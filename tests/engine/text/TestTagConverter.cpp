/*
 * Turns marked-up text into styled spans and compares them in a short notation, one "letters:text"
 * for each span, joined by "|". A flow that is missing or has several paragraphs shows as "no
 * paragraph".
 */
#include "engine/text/TagConverter.h"

#include <gtest/gtest.h>

using engine::TagConverter;
using runtime::TextStyle;

namespace {

// Each span behind the letters of its style: italic, bold, math, superscript "^" and subscript "_".
QString written(const QString& text)
{
    const auto flow = TagConverter::getTextFlowFromString(text);
    if (!flow || flow->paragraphs.size() != 1)
        return "no paragraph";
    QStringList spans;
    for (const auto& [text, style, box] : flow->paragraphs[0].spans) {
        // Empty spans are left out here, so the last test looks at the spans themselves.
        if (text.isEmpty())
            continue;
        QString letters;
        letters += style.isItalic.value_or(false) ? "i" : "";
        letters += style.isBold.value_or(false) ? "b" : "";
        letters += style.family == "Math" ? "m" : "";
        if (style.shift)
            letters += style.shift == TextStyle::Shift::Superscript ? "^" : "_";
        spans << letters + ':' + text;
    }
    return spans.join('|');
}

} // namespace

TEST(TagConverter, turnsMarkersIntoStyles)
{
    const std::pair<const char*, const char*> cases[] = {
        { "H§sub§2§/sub§O", ":H|_:2|:O" },
        { "x§sup§2§/sub§y", ":x|^:2|:y" },
        { "<b><i>A</b>B</i>C", "ib:A|i:B|:C" },
        { "<i><i>a</i>b</i>", "i:a|:b" },
        { "< MATH >f</Math>(x)", "m:f|:(x)" },
        { "une ligne<br/>puis", ":une ligne|b:puis" },
        { "<u>mot</u>", ":<u>|:mot|:</u>" },
        { "§i§mot", ":§i§|:mot" },
        { "a < b and c > d", ":a |b: d" },
        { "x^2 et § 3", ":x^2 et § 3" },
        { "a <i^> b", "" },
        { "é\u00a0<\u00a0i>è", ":é\u00a0|i:è" },
    };
    for (const auto& [text, spans] : cases)
        EXPECT_EQ(written(text), spans) << text;
}

TEST(TagConverter, hasNothingForNothingAndOneSpanForAnEmptyText)
{
    // A null string gives no flow, an empty one a paragraph with one empty span.
    EXPECT_FALSE(TagConverter::getTextFlowFromString({}));
    const auto flow = TagConverter::getTextFlowFromString("");
    ASSERT_TRUE(flow);
    ASSERT_EQ(flow->paragraphs.at(0).spans.size(), 1);
    EXPECT_EQ(flow->text(), "");
}
