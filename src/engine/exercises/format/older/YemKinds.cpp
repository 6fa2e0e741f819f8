/*
 * Holds what the converters share: adding elements, finding source texts, starting tables, and
 * making ids, random orders and solution lists. Converters append straight to the layout and
 * activity that a Conversion refers to, so what they added remains there even if they then answer
 * false.
 */
#include "engine/exercises/format/older/YemKinds.h"

#include "engine/exercises/format/older/YemText.h"

#include <QHash>
#include <QRandomGenerator>

#include <algorithm>
#include <numeric>

namespace engine::yem {

Xml& add(Xml& parent, const QString& name, const Attributes& attributes, const QString& text)
{
    auto element = Xml::element(name, text);
    for (const auto& [key, value] : attributes)
        element->setAttribute(key, value);
    return *parent.append(element);
}

QString Conversion::text(QStringView name) const
{
    const auto all = source.descendants(name);
    return all.empty() ? QString() : all.front()->text();
}

Xml::Ptr Conversion::body(QStringView name) const
{
    // The exercise is an exe inside an exe; if either is missing there is no body, and bodyText()
    // is empty.
    const auto book = source.child(u"exe"), exercise = book ? book->child(u"exe") : nullptr;
    return exercise ? exercise->child(name) : nullptr;
}

Xml& Conversion::addTable(int gap, const QStringList& columns)
{
    auto& table = add(layout, "table", { { "gap", QString::number(gap) }, { "style", listStyle() } });
    auto& labels = add(table, "labels");
    add(labels, "item_name");
    for (const auto& column : columns)
        add(labels, "option_name", {}, column);
    return table;
}

QString digits(int number)
{
    return QString("%1").arg(number, 2, 10, QChar('0'));
}

QString place(const QString& itemId)
{
    return "<tov_item ref=\"" + itemId + "\"/>";
}

void addLine(Xml& list, const QString& line, const QStringList& tags)
{
    Attributes attributes;
    // The first part has no mark; those after it are marked as going on from it.
    for (const auto& part : continued(line, tags)) {
        add(list, "item", attributes, part);
        attributes = { { "acapo", "true" } };
    }
}

std::vector<int> shuffled(qsizetype count)
{
    std::vector<int> places(static_cast<std::size_t>(count));
    std::iota(places.begin(), places.end(), 0);
    std::ranges::shuffle(places, *QRandomGenerator::global());
    return places;
}

QStringList namesOfEqual(const QStringList& texts, const QStringList& names)
{
    // Texts a, b, a with names 1, 2, 3 give 1|3, 2, 1|3. There must be a name for each text.
    QHash<QString, QStringList> byText;
    for (qsizetype at = 0; at < texts.size(); ++at)
        byText[texts[at]] << names[at];
    QStringList all;
    for (const auto& text : texts)
        all << byText[text].join('|');
    return all;
}

} // namespace engine::yem
