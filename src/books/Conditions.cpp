/*
 * Builds the WHERE part of a statement: each condition appends a text with ? marks and, in the
 * same step, the values for those marks. Both lists must grow in the same order, as values are
 * bound by position. namedIn and idsIn turn a request's field into the value lists that isOneOf
 * and isNoneOf take.
 */
#include "books/Conditions.h"

#include "books/TitleMarkup.h"

namespace books {

using runtime::Value;

void Conditions::equals(const char* column, const Value& value)
{
    _texts.append(QLatin1String(column) + " = ?");
    _values.push_back(value);
}

void Conditions::isOneOf(const char* column, const std::vector<Value>& values)
{
    isIn(column, " IN (", values);
}

void Conditions::isNoneOf(const char* column, const std::vector<Value>& values)
{
    isIn(column, " NOT IN (", values);
}

void Conditions::isIn(const char* column, const char* relation, const std::vector<Value>& values)
{
    const QStringList marks(qsizetype(values.size()), "?");
    _texts.append(QLatin1String(column) + QLatin1String(relation) + marks.join(',') + ')');
    _values.insert(_values.end(), values.begin(), values.end());
}

void Conditions::contains(const Value& text)
{
    const Value searched = searchableTyped(text.toText());
    // One mark for each column, so the text is bound twice; the brackets keep the OR together when
    // where() joins the conditions with AND.
    _texts.append("(instr(searchable(resources.title), ?) OR instr(searchable(resources.description), ?))");
    _values.insert(_values.end(), { searched, searched });
}

void Conditions::isPlacedInBook(const Value& book)
{
    _texts.append("resources.id IN (SELECT resource_id FROM links WHERE book_id = ?)");
    _values.push_back(book);
}

// With the key id, [{id: 4}, 7] gives 4 and 7; a lone value, even an object, is taken as it is.
std::vector<Value> namedIn(const Value& value, const char* key)
{
    if (!value.isList())
        return value.isNothing() ? std::vector<Value>() : std::vector{ value };
    std::vector<Value> found;
    for (const auto& item : value.items())
        found.push_back(item.isObject() ? item[key] : item);
    return found;
}

std::vector<Value> idsIn(const Value& value)
{
    if (!value.isText())
        return namedIn(value, "id");
    std::vector<Value> ids;
    // The text "3, 5,,8" gives the texts 3, 5 and 8.
    for (const auto& id : value.toText().split(',', Qt::SkipEmptyParts))
        ids.push_back(id.trimmed());
    return ids;
}

} // namespace books
