#pragma once

#include "runtime/values/Xml.h"

#include <QStringList>

// What each type of the older format becomes.
namespace engine::yem {

using Xml = runtime::XmlNode;
using Attributes = std::vector<std::pair<QString, QString>>;

Xml& add(Xml& parent, const QString& name, const Attributes& attributes = {}, const QString& text = {});

// An exercise on its way: what was read, and the elements that its type fills.
struct Conversion {
    const Xml& source;
    QString type;
    Xml& layout;
    Xml& activity;

    QString text(QStringView name) const; // of the first element of that name, wherever it stands
    Xml::Ptr body(QStringView name = u"text") const; // the one of the exercise itself, or none
    QString bodyText() const { return body() ? body()->text() : QString(); }

    bool showsNumbers() const { return text(u"shownum") == u"true"; }
    QString listStyle() const { return showsNumbers() ? "1" : "no"; }
    Xml& addTable(int gap, const QStringList& columns);
};

// Beyond them an exercise can't be shown. Ids have two digits, or three from the hundredth item on.
inline constexpr int MostItems = 999;
inline constexpr int MostOptions = 9999; // of a table
QString digits(int number);

QString place(const QString& itemId); // in a text
// A line of a text; these tags begin others that belong to it.
void addLine(Xml& list, const QString& line, const QStringList& tags);
std::vector<int> shuffled(qsizetype count); // 0, 1, …, in any order
// For each text the names of all that read the same, as a solution lists them.
QStringList namesOfEqual(const QStringList& texts, const QStringList& names);

// They answer whether there is anything to answer.
using Convert = bool(Conversion&);

Convert parseTF, parseMC, parseTend; // to choose
Convert parseFree, parseDigit, parseMarker; // to write or to mark
Convert parseDrag, parseDragT, parseMatch, parseOrderHorizontal, parseOrderVertical; // to move or to join

} // namespace engine::yem
