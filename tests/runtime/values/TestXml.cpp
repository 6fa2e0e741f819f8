/*
 * Parses XML into a tree of nodes, writes it back, and moves, changes and copies nodes in between.
 * A node belongs to one parent at a time, so appending it elsewhere takes it out of its old place.
 * Text that cannot be parsed gives none, with a reason if the caller passes a string for it.
 */
#include "runtime/values/Xml.h"

#include <gtest/gtest.h>

using namespace runtime;

TEST(Xml, keepsOrderBlanksAndCharacterData)
{
    const QString text = QString::fromUtf8(
        "<page z=\"1\" a=\"d&quot;&#10;e\">\n  <t> </t><x:y/>é &amp; &lt;b&gt;<![CDATA[a < b]]></page>");
    const auto page = XmlNode::parse(text);
    ASSERT_TRUE(page);
    // Compares letter by letter, so the tree has to keep the order of attributes, the text made
    // only of blanks and the CDATA section as such.
    EXPECT_EQ(page->write(), text);
    EXPECT_EQ(page->attribute(u"a"), "d\"\ne");
    EXPECT_EQ(page->child(u"t")->text(), " ");
    EXPECT_EQ(XmlNode::parse(u"<a>1&nbsp;km</a>")->text(), QString("1") + QChar::Nbsp + "km");
}

TEST(Xml, writesOnlyWhatItCanReadAgain)
{
    // "]]>" would close a CDATA section early, and XML 1.0 allows neither these control characters
    // nor half a surrogate pair. The loop asks only that the document can be parsed, not that the
    // text is unchanged.
    for (const QString& text : { QString("a]]>b"), QString("bell\a and \x1b"),
             QString(QChar(0xD800)) + "half", QString::fromUtf8("😀"), QString("\r\n\t\"<>&") }) {
        for (const bool asCData : { false, true }) {
            auto node = XmlNode::element("a");
            node->setAttribute("b", text);
            node->append(XmlNode::text(text, asCData));
            EXPECT_TRUE(XmlNode::parse(node->writeDocument())) << text.toStdString();
        }
    }
    auto node = XmlNode::element("a");
    node->append(XmlNode::text("x]]>y", true));
    EXPECT_EQ(XmlNode::parse(node->write())->text(), "x]]>y");
}

TEST(Xml, saysWhyADamagedTextIsNone)
{
    QString error;
    EXPECT_FALSE(XmlNode::parse(u"<a><b></a>", &error));
    EXPECT_FALSE(error.isEmpty());
    EXPECT_FALSE(XmlNode::parse(QString("<a>").repeated(100000)));
    // Passes if the text is refused, and also if it is read with nothing in place of the entity.
    EXPECT_FALSE(XmlNode::parse(u"<!DOCTYPE a [<!ENTITY x SYSTEM \"file:///etc/hostname\">]><a>&x;</a>")
        && !XmlNode::parse(u"<!DOCTYPE a [<!ENTITY x SYSTEM \"file:///etc/hostname\">]><a>&x;</a>")
                ->text()
                .isEmpty());
}

TEST(Xml, isChangedInPlace)
{
    const auto list = XmlNode::parse(u"<l><i>1</i><i>2</i><j><i>3</i></j></l>");
    EXPECT_EQ(list->elements(u"i").size(), 2u);
    EXPECT_EQ(list->descendants(u"i").size(), 3u);
    // Takes the first i out of the list and puts it behind the 3 in j. append() returns the moved
    // node, which is then changed where it lies.
    const auto moved = list->child(u"j")->append(list->child(u"i"));
    EXPECT_EQ(moved->parent(), list->child(u"j"));
    moved->append(list); // nothing lies inside itself
    moved->setText("new");
    moved->removeAttribute(u"none");
    EXPECT_EQ(list->write(), "<l><i>2</i><j><i>3</i><i>new</i></j></l>");
    const auto copy = list->deepCopy();
    list->clear();
    // The copy has nodes of its own, i and j, which clearing the original does not touch.
    EXPECT_EQ(copy->elements().size(), 2u);
}
