/*
 * Finds places in a list of pages and describes them for display. A step, be it by order, by id or
 * by printed label, ends in at(), which gives no place when the list has no such order. request(),
 * inView() and drawingTarget() turn a place into pages, with spreadOf() to pair neighbours. Steps
 * change nothing themselves: the caller passes the chosen place to setShown(), and next() and
 * previous() start from there.
 */
#include "engine/core/BookPages.h"

using runtime::Value;

namespace engine {

constexpr auto Left = "left";
constexpr auto Right = "right";

static bool isEven(int order)
{
    return order % 2 == 0;
}

void BookPages::setBookDisplay(const QString& display, bool hasHalfPages)
{
    _bookDisplay = display;
    _hasHalfPages = hasHalfPages;
}

// ---- Steps

BookPages::Step BookPages::at(int order, const QString& half) const
{
    if (indexOf("order", order) < 0)
        return {};
    // The half is dropped unless half pages are shown; there, an empty one becomes the left.
    return Place{ order, !isHalf() ? QString() : half.isEmpty() ? Left : half };
}

BookPages::Step BookPages::first() const
{
    return _rows.size() > 0 ? at(row(0)["order"].toInt(), _shown.half) : Step();
}

BookPages::Step BookPages::next() const
{
    const int order = _shown.order;
    // Order 3 goes from its left half to its right, then to the left half of 4.
    if (isHalf())
        return _shown.half == Left ? at(order, Right) : at(order + 1, Left);
    // In a spread an even order is the left page, so 4 goes to 6, while 5, the right one, goes to
    // 6 too.
    return at(order + (isSpread() && isEven(order) ? 2 : 1), {});
}

BookPages::Step BookPages::previous() const
{
    const int order = _shown.order;
    if (isHalf())
        return _shown.half == Right ? at(order, Left) : at(order - 1, Right);
    // From 6 to 5, which is shown as the spread of 4 and 5; from 5 to 3, shown with 2.
    return at(order - (isSpread() && !isEven(order) ? 2 : 1), {});
}

BookPages::Step BookPages::again() const
{
    return at(_shown.order, Left);
}

BookPages::Step BookPages::withResource(const Value& id, const QString& half) const
{
    const auto index = indexOf("resource_id", id);
    if (index < 0)
        return {};
    // In a spread the place takes the order of the right page: the id of page 4 gives 5 if that
    // follows it, and 4 if nothing does.
    const auto right = isSpread() ? spreadOf(index).right : Value();
    return at((right.isNothing() ? row(index) : right)["order"].toInt(), half);
}

BookPages::Step BookPages::named(const QString& label) const
{
    const auto isMeant = [text = label.trimmed()](const QString& title) {
        return title.trimmed().compare(text, Qt::CaseInsensitive) == 0;
    };
    if (label.trimmed().isEmpty())
        return {};
    for (const auto& page : _rows.items()) {
        const auto title = page["title"].toText();
        const int order = page["order"].toInt();
        if (isMeant(title))
            return at(order, _shown.half);
        // With a title such as "12 - 13", the label "13" gives the right half of that page.
        const auto sides = title.split(" - ");
        if (sides.size() < 2)
            continue;
        if (isMeant(sides[0]))
            return at(order, Left);
        if (isMeant(sides[1]))
            return at(order, Right);
    }
    return {};
}

// ---- Pages

qsizetype BookPages::indexOf(const char* key, const Value& value) const
{
    for (qsizetype index = 0; index < _rows.size(); ++index) {
        if (_rows.at(index)[key].toNumber() == value.toNumber())
            return index;
    }
    return -1;
}

Value BookPages::row(qsizetype index) const
{
    return index >= 0 && index < _rows.size() ? _rows.at(index) : Value(nullptr);
}

// Neighbours in the list; a page of even order lies on the left.
BookPages::Sides BookPages::spreadOf(qsizetype index) const
{
    // row() gives null past either end, so a first page of odd order has an empty left side.
    return isEven(row(index)["order"].toInt()) ? Sides{ row(index), row(index + 1) }
                                               : Sides{ row(index - 1), row(index) };
}

Value BookPages::request(const Place& place) const
{
    const auto index = indexOf("order", place.order);
    auto request = Value::object({ { "resource_id", row(index)["resource_id"] } });
    if (isSpread()) {
        const auto [left, right] = spreadOf(index);
        request.set("left", left);
        request.set("right", right);
    } else {
        request.set("left", row(index));
        if (_userDisplay == Single && !isEven(place.order))
            request.set("isRight", true);
    }
    request.set("pageDisplay", _bookDisplay);
    request.set("userDisplay", _userDisplay);
    request.set("currentHalf", place.half.isEmpty() ? Value(nullptr) : Value(place.half));
    return request;
}

Value BookPages::inView() const
{
    auto pages = Value::list();
    const auto add = [&pages](const Value& page, bool isRight) {
        if (!page.isNothing())
            pages.append(Value::object({ { "id", page["resource_id"] }, { "right", isRight } }));
    };
    const auto index = indexOf("order", _shown.order);
    const auto [left, right] = isSpread() ? spreadOf(index) : Sides{ row(index), nullptr };
    add(left, false);
    add(right, true);
    return pages;
}

Value BookPages::drawingTarget() const
{
    const auto index = indexOf("order", _shown.order);
    // Depends on the book's display alone, so a drawing stays with the left page when 5 is shown
    // singly: it is kept on 4.
    const auto left = _bookDisplay == Double ? spreadOf(index).left : row(index);
    return (left.isNothing() ? row(index) : left)["resource_id"];
}

Value BookPages::titleOf(const Value& id) const
{
    return row(indexOf("resource_id", id))["title"];
}

} // namespace engine
