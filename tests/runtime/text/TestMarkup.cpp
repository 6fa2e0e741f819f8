/*
 * Checks how RichText reads markup and writes it again, and how it renders raised and lowered text
 * as plain characters. The tables pair an input with the expected output. Reading is lenient:
 * unknown tags go but their text stays, unclosed tags are closed, and loose text gets a paragraph.
 */
#include "runtime/text/RichText.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(Markup, writesWhatItReads)
{
    // Each stretch of one style is written with its full set of tags, so "Le " and "mot" both get
    // the font tag, though the input has only one.
    const std::pair<const char*, const char*> cases[] = {
        { "<P ALIGN=\"CENTER\"><FONT FACE='Lato' SIZE=\"18\" COLOR=\"#FF0000\">Le <B>mot</B></FONT></P>",
            "<p align=\"center\"><font face=\"Lato\" size=\"18\" color=\"#ff0000\">Le </font>"
            "<font face=\"Lato\" size=\"18\" color=\"#ff0000\"><b>mot</b></font></p>" },
        { "<li>un</li><li>deux</li>", "<li>un</li><li>deux</li>" },
        { "<a href=\"http://a.fr/?b=1&amp;c=2\" target=\"_blank\">ici</a>",
            "<p><a href=\"http://a.fr/?b=1&amp;c=2\" target=\"_blank\">ici</a></p>" },
        { "10<SUP>3</SUP> H<sub>2</sub>O", "<p>10<sup>3</sup> H<sub>2</sub>O</p>" },
        { "un<br>deux<br/>trois", "<p>un<br/>deux<br/>trois</p>" },
        // Tags that end in another order, or never, and others than ours.
        { "<b><i>A</b>B</i>C<u>D", "<p><i><b>A</b></i><i>B</i>C<u>D</u></p>" },
        { "<textformat leading=\"2\"><p>a<img src=\"http://x/y.png\"/>b</p></textformat>", "<p>ab</p>" },
        // Text that looks like markup, and blanks.
        { "a < b &lt;i&gt; &#233;&#xE9; &eacut; &", "<p>a &lt; b &lt;i&gt; éé &amp;eacut; &amp;</p>" },
        { "&Eacute;t&eacute;, &AElig;, 2&times;&pi; &ge; &minus;&Delta;", "<p>Été, Æ, 2×π ≥ −Δ</p>" },
        { "<p>a  b</p>\n  <p></p>\n<p> </p>", "<p>a  b</p><p></p><p> </p>" },
        { "<p><font size=\"30\"></font></p>", "<p><font size=\"30\"></font></p>" },
        { " ", "<p> </p>" },
        { "", "<p></p>" },
        { "<font size=\"+2\" color=\"red;\">a</font>", "<p>a</p>" },
    };
    for (const auto& [read, written] : cases) {
        const auto markup = RichText::fromMarkup(QString::fromUtf8(read)).toMarkup();
        // Bold and italic may be nested either way in the table; both sequences are turned so that
        // bold is outside, as toMarkup() writes it.
        EXPECT_EQ(
            markup, QString::fromUtf8(written).replace("<i><b>", "<b><i>").replace("</b></i>", "</i></b>"));
        // What was written must come back unchanged when read again.
        EXPECT_EQ(RichText::fromMarkup(markup).toMarkup(), markup);
    }
}

TEST(Markup, saysPowersAndIndicesWithoutStyles)
{
    // Digits, signs and some letters have small forms, so n+1 becomes ⁿ⁺¹; "er" stays as it is,
    // and bold is simply dropped.
    const std::pair<const char*, const char*> cases[] = {
        { "10<sup>-3</sup> m<sup>2</sup>", "10⁻³ m²" },
        { "H<sub>2</sub>O", "H₂O" },
        { "2<sup>n+1</sup>e<sup>x</sup> u<sub>n</sub>v<sub>x</sub>", "2ⁿ⁺¹eˣ uₙvₓ" },
        { "1<sup>er</sup> <b>jour</b>", "1er jour" },
    };
    for (const auto& [markup, text] : cases)
        EXPECT_EQ(RichText::fromMarkup(markup).textWithSmallSigns(), text);
}
