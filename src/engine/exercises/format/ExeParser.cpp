/*
 * Turns the XML tree of an exercise into an ExerciseContent. parse first brings an older document
 * into the current form and pulls in linked activities, then reads each kind of activity with its
 * own method, and after that the surroundings such as pictures, popups, media and settings. Styles
 * and options are handed down from the defaults to the element, then to a group where there is
 * one, then to the item, each level starting from the one above. Names of files go through file,
 * which drops those that lead out of the folder.
 */
#include "engine/exercises/format/ExeParser.h"

#include "engine/exercises/format/ColorObject.h"
#include "engine/exercises/format/MarkerText.h"
#include "engine/exercises/format/older/YemParser.h"
#include "runtime/system/FileAddress.h"

#include <algorithm>

namespace engine {

using namespace reading;
using runtime::Value;

namespace {

// An exercise of the older format says its type.
bool isOlder(const Xml& exercise)
{
    const auto types = exercise.descendants(u"tipo");
    return std::ranges::any_of(types, [](const auto& type) { return !type->text().isEmpty(); });
}

// The activities of a linked exercise, and all that comes with them, stand beside the exercise's own.
void takeLinked(Xml& exercise)
{
    for (const auto& link : exercise.elements(u"exe_link")) {
        for (const auto& element : link->elements()) {
            // This mark is what isLinked later finds on the activity, so it has to be set on each
            // element that is moved over.
            element->setAttribute("exe_link_enabled", "false");
            exercise.append(element);
        }
    }
}

bool isLinked(const Xml& element)
{
    return element.attribute(u"exe_link_enabled") == u"false";
}

ExerciseItem itemOf(const Xml& element, const StyleOptions& parent)
{
    return { .id = element.attribute(u"id"), .styleOptions = getStyleOptions(element, parent) };
}

} // namespace

ExeParser::ExeParser(ExerciseDefaults defaults, QString folder)
    : _defaults(std::move(defaults))
    , _folder(std::move(folder))
{
}

std::optional<ExerciseContent> ExeParser::parse(const Xml::Ptr& document) const
{
    // A document that isn't older is used as it is, not copied, so takeLinked changes the caller's
    // tree.
    const auto exercise = isOlder(*document) ? YemParser::parse(*document) : document;
    if (!exercise)
        return std::nullopt;
    takeLinked(*exercise);

    ExerciseContent content;
    // Activities are grouped by kind in the order of these loops, not in the order of the
    // document.
    for (const auto& element : exercise->elements(FillContent::Kind))
        content.activities.push_back(fill(*element, *exercise));
    for (const auto& element : exercise->elements(QcmContent::Kind))
        content.activities.push_back(qcm(*element));
    for (const auto& element : exercise->elements(DragContent::Kind))
        content.activities.push_back(drag(*element));
    for (const auto& element : exercise->elements(MatchContent::Kind))
        content.activities.push_back(match(*element));
    for (const auto& element : exercise->elements(OrderContent::Kind))
        content.activities.push_back(order(*element));
    for (const auto& element : exercise->elements(MarkerContent::Kind))
        content.activities.push_back(marker(*element));
    for (const auto& element : exercise->elements(DropdownContent::Kind))
        content.activities.push_back(dropdown(*element));

    // An element that is there replaces the default keys, even if its text is empty.
    content.specialChars = _defaults.specialChars();
    if (const auto chars = exercise->child(u"special_chars"))
        content.specialChars = chars->text();
    if (const auto background = exercise->child(u"background_image"))
        content.background = picture(*background);
    content.html = markup(*exercise, u"html");
    content.layout = exercise->child(u"layout");
    if (content.layout)
        content.layoutWidth = std::max(0.0, number(content.layout->attribute(u"layout_width")));
    // Popups with a button add up. One without a button opens with the solutions, and a later one
    // pushes out the earlier.
    for (const auto& element : exercise->elements(u"popup")) {
        auto pictures = popup(*element);
        if (pictures && !pictures->button) // the last one counts
            std::erase_if(content.popups, [](const ExercisePopup& popup) { return !popup.button; });
        if (pictures)
            content.popups.push_back(std::move(*pictures));
    }
    content.audio = media(exercise->child(u"audio"));
    content.video = media(exercise->child(u"video"));

    // The defaults depend on the activities, so these must have been read by now.
    content.settings = _defaults.settings(content.activities, exercise->attribute(u"style"));
    // Settings are laid over each other: the defaults, then the exercise's attributes, then those
    // of the role's own element, which therefore win.
    const auto readRole = [&](QStringView role, ExerciseSettings& settings) {
        settings = getExerciseSettings(*exercise, settings);
        if (const auto own = exercise->child(role))
            settings = getExerciseSettings(*own, settings);
    };
    readRole(u"teacher", content.settings.teacher);
    readRole(u"student", content.settings.student);
    return content;
}

QString ExeParser::file(const QString& name) const
{
    // Whoever loads it may take what looks like an escape for one.
    const auto staysInside = [](const QString& name) {
        return !runtime::fileInside("/exercise", "./" + name).isEmpty();
    };
    // The name is checked as written and decoded: "..%2Fa.png" shows its way out of the folder
    // only as "../a.png". The address returned keeps the name as written.
    const bool isFile = !name.isEmpty() && staysInside(name) && staysInside(runtime::decoded(name));
    return isFile ? _folder + name : QString();
}

ExercisePicture ExeParser::picture(const Xml& element) const
{
    return { file(element.attribute(u"src")), area(element) };
}

std::optional<ExercisePopup> ExeParser::popup(const Xml& element) const
{
    ExercisePopup popup;
    for (const auto& image : element.elements(u"image"))
        popup.images.push_back(picture(*image));
    if (popup.images.empty())
        return std::nullopt;
    // A popup for the solutions shows just its first picture, and a button it may have is ignored.
    // This has to come before the button is asked for, as any other popup without one is dropped.
    if (element.attribute(u"solution") == u"true") {
        popup.images.resize(1);
        return popup;
    }
    const auto button = element.child(u"button");
    if (!button)
        return std::nullopt;
    popup.button = { button->childText(u"text"), area(*button) };
    // The button starts with an alpha of 1; the limits for a given one are 0 and 1.
    take(button->attribute(u"alpha"), popup.button->alpha, 0, 1);
    return popup;
}

Value ExeParser::media(const Xml::Ptr& element) const
{
    if (!element)
        return {};
    auto info = Value::object();
    // A resource_ref wins over src. If src leads out of the folder, no source is set, but the
    // object is still returned with its place.
    if (const auto resource = element->attribute(u"resource_ref"); !resource.isEmpty())
        info.set("resource_ref", resource);
    else if (const auto source = file(element->attribute(u"src")); !source.isEmpty())
        info.set("source", source);
    // Only what is given is set, so a missing x can be told from an x of 0.
    for (const auto* name : { "x", "y", "width", "height" }) {
        if (const auto given = element->attribute(QString(name)); !given.isEmpty())
            info.set(name, number(given));
    }
    return info;
}

FillContent ExeParser::fill(const Xml& element, const Xml& exercise) const
{
    // The text for free answers belongs to the whole exercise, so it goes in beneath the options
    // of the element and of its items.
    auto inherited = _defaults.fillOptions();
    if (const auto text = exercise.child(u"fillFreeText"))
        inherited.freeAnswerText = text->text();
    const auto options = getFillOptions(element, inherited);
    const auto style = getStyleOptions(element, _defaults.style("fill"));

    FillContent content{ .linked = isLinked(element) };
    content.showAlwaysFirstSolution = _defaults.showFirstSolution();
    take(exercise.childText(u"showFirstSolution"), content.showAlwaysFirstSolution);

    for (const auto& item : element.elements(u"item")) {
        FillObject gap{ itemOf(*item, style) };
        for (const auto& field : item->elements(u"field")) {
            // Only a positive number of lines counts: "3" gives 3, while "0", "-4" or a missing
            // attribute give -1.
            const auto lines = int(number(field->attribute(u"explicitLines"), -1));
            gap.fields.push_back({ area(*field), lines > 0 ? lines : -1 });
        }
        // The parts are alternatives for one gap: "car|auto" gives two. An empty text gives a list
        // with one empty string, not an empty list.
        gap.solution = item->childText(u"solution").split('|');
        // The answer starts out as the default text.
        gap.defaultText = gap.userText = item->childText(u"text");
        gap.options = getFillOptions(*item, options);
        content.items.push_back(std::move(gap));
    }

    for (const auto& links : element.elements(u"links")) {
        // A linked activity is only looked at, so its gaps get no shared solutions.
        if (content.linked)
            break;
        for (const auto& link : links->elements(u"link")) {
            // An empty link is left out, because split would make of it a group with one empty id.
            if (const auto ids = link->text(); !ids.isEmpty())
                content.linkedItems.push_back(ids.split('|'));
        }
    }
    return content;
}

QcmContent ExeParser::qcm(const Xml& element) const
{
    const auto style = getStyleOptions(element, _defaults.style("qcm"));
    const auto options = getItemOptions(element, _defaults.options("qcm"));

    QcmContent content{ .linked = isLinked(element) };
    for (const auto& group : element.elements(u"group")) {
        const auto groupStyle = getStyleOptions(*group, style);
        const auto groupOptions = getItemOptions(*group, options);
        // The solution stands with the group and lists ids: with "a|c", the items a and c are
        // marked as right and b is not.
        const auto solution = group->childText(u"solution").split('|');

        QcmGroup choices{ group->attribute(u"id"), group->attribute(u"multiple") == u"true" };
        for (const auto& item : group->elements(u"item")) {
            QcmObject choice{ itemOf(*item, groupStyle) };
            choice.label = item->childText(u"text");
            choice.solution = solution.contains(choice.id);
            choice.options = getItemOptions(*item, groupOptions);
            choices.fields.push_back(std::move(choice));
        }
        content.items.push_back(std::move(choices));
    }
    return content;
}

DropdownContent ExeParser::dropdown(const Xml& element) const
{
    const auto style = getStyleOptions(element, _defaults.style("dropdown"));
    // Unlike the kinds that ask _defaults for options, this one starts from plain ones.
    const auto options = getItemOptions(element, {});

    DropdownContent content{ .linked = isLinked(element) };
    for (const auto& item : element.descendants(u"item")) {
        GenericObject gap{ itemOf(*item, style) };
        for (const auto& option : item->elements(u"option")) {
            const auto id = option->attribute(u"id"), text = option->childText(u"text");
            // An option without a text shows its id. Its style builds on that of the gap, not on
            // that of the element.
            gap.children.push_back(
                { id, text.isEmpty() ? id : text, getStyleOptions(*option, gap.styleOptions) });
        }
        gap.solution = item->childText(u"solution").split('|');
        gap.options = getItemOptions(*item, options);
        content.items.push_back(std::move(gap));
    }
    return content;
}

template <std::derived_from<TileObject> Tile>
Tile ExeParser::readTile(const Xml& element, const StyleOptions& parent) const
{
    // The part that drag, match and order have in common; each of them adds the options and its
    // own fields afterwards.
    Tile tile{ { itemOf(element, parent) } };
    tile.text = markup(element, u"text");
    tile.image = file(element.childText(u"image"));
    return tile;
}

DragContent ExeParser::drag(const Xml& element) const
{
    const auto style = getStyleOptions(element, _defaults.style("drag"));
    // The same element is read twice, over different defaults, because targets and draggables
    // start from different styles.
    const auto targetStyle = getStyleOptions(element, _defaults.targetStyle());
    const auto options = getDragOptions(element, _defaults.dragOptions());
    const auto read = [&](const Xml& item, const StyleOptions& style) {
        auto tile = readTile<DragObject>(item, style);
        tile.options = getDragOptions(item, options);
        return tile;
    };

    DragContent content{ .linked = isLinked(element) };
    for (const auto& item : element.descendants(u"target")) {
        auto target = read(*item, targetStyle);
        target.isTarget = true;
        // Empty parts are skipped here, so a target without a solution has an empty list, and
        // "a||b" gives a and b.
        target.solution = item->childText(u"solution").split('|', Qt::SkipEmptyParts);
        const auto x = item->attribute(u"offsetX"), y = item->attribute(u"offsetY");
        // An offset counts only if both halves are given; one alone is ignored.
        if (!x.isEmpty() && !y.isEmpty())
            target.offset = { number(x), number(y) };
        content.items.push_back(std::move(target));
    }
    // Draggables must follow the targets, since the order in content.items is fixed as targets
    // first.
    for (const auto& item : element.descendants(u"draggable"))
        content.items.push_back(read(*item, style));
    return content;
}

MatchContent ExeParser::match(const Xml& element) const
{
    const auto style = getStyleOptions(element, _defaults.style("match"));
    const auto options = getItemOptions(element, _defaults.options("match"));

    MatchContent content{ .linked = isLinked(element),
        .singleMatching = element.attribute(u"single") == u"true" };
    for (const auto& item : element.descendants(u"item")) {
        auto tile = readTile<MatchObject>(*item, style);
        tile.options = getItemOptions(*item, options);
        tile.groupId = item->attribute(u"group");
        tile.admittedLinks = item->attribute(u"admitted_link").split(',');
        const auto side = item->attribute(u"linkside");
        // A tile that names no side gets "vertical".
        tile.linkSide = side.isEmpty() ? "vertical" : side;
        content.items.push_back(std::move(tile));
    }
    for (const auto& solutions : element.descendants(u"solutions")) {
        // Each link is a pair of tile ids, stored in the order item1, item2. Whether such tiles
        // exist isn't checked here.
        for (const auto& link : solutions->elements(u"link"))
            content.solutions.emplace_back(link->attribute(u"item1"), link->attribute(u"item2"));
    }
    return content;
}

OrderContent ExeParser::order(const Xml& element) const
{
    const auto style = getStyleOptions(element, _defaults.style("order"));
    const auto options = getItemOptions(element, _defaults.options("order"));

    OrderContent content{ .linked = isLinked(element) };
    for (const auto& read : element.descendants(u"group")) {
        GroupOrderObject group;
        group.id = read->attribute(u"id");
        group.layoutType = read->attribute(u"layout").toLower();
        group.labelText = read->attribute(u"label");
        group.layoutX = number(read->attribute(u"x"));
        group.layoutY = number(read->attribute(u"y"));
        group.layoutWidth = number(read->attribute(u"w"));
        group.stepX = number(read->attribute(u"stepX"));
        group.stepY = number(read->attribute(u"stepY"));
        group.capitalize = read->attribute(u"capitalize") == u"true";

        for (const auto& item : read->elements(u"item")) {
            auto tile = readTile<OrderObject>(*item, style);
            tile.options = getItemOptions(*item, options);
            tile.groupId = group.id;
            tile.startOrder = item->attribute(u"order");
            // Several places may be right for one tile: "1|3" gives "1" and "3", kept as text.
            tile.solutionsOrder = item->attribute(u"solutionOrder").split('|');
            const auto place = area(*item).topLeft();
            // A place of exactly (0, 0) counts as none, while (0, 5) is kept. Each tile adds one
            // entry, even an empty one, so that entry n of fixedObjects belongs to tile n of this
            // group.
            group.fixedObjects.push_back(place.isNull() ? std::nullopt : std::optional(place));
            // Tiles of all groups share one list, and groupId tells them apart.
            content.items.push_back(std::move(tile));
        }
        content.groupOrders.push_back(std::move(group));
    }
    return content;
}

MarkerContent ExeParser::marker(const Xml& element) const
{
    const auto style = getStyleOptions(element, _defaults.style("marker"));
    const auto options = getItemOptions(element, {});

    MarkerContent content{ .linked = isLinked(element) };
    content.layoutItemSpacing = number(element.attribute(u"itemspacing"), content.layoutItemSpacing);
    const std::pair<QStringView, const char*> colors[] = { { u"color1", "light-blue" },
        { u"color2", "yellow" }, { u"color3", "orange" }, { u"color4", "light-green" },
        { u"color5", "fuchsia" }, { u"color6", "teal" }, { u"color5", "" }, { u"color6", "" } };
    // Each row adds one entry, and a name that isn't known adds NoHilight, so the positions stay
    // in step with the rows. The name stored is the table's own: "Yellow" is kept as "yellow".
    for (const auto& [attribute, usual] : colors) {
        QString name = usual;
        take(element.attribute(attribute), name);
        const auto* color = ColorObject::getColorObjectByName(name);
        content.markerColors << (color ? color->name : MarkerObject::NoHilight);
    }
    for (const auto& types : element.elements(u"types")) {
        for (const auto& type : types->elements(u"type"))
            content.linkedItems.push_back({ type->attribute(u"id"), type->text() });
        // One element that asks for the single button is enough.
        content.showSingleButtonInBar |= types->attribute(u"singleButton") == u"true";
    }
    if (const auto bar = element.child(u"buttonbar"))
        content.buttonbar = area(*bar).topLeft();

    // Nothing below adds to content.items directly: the text of each paragraph goes to words,
    // which is built on content.
    MarkerText words(content);
    double usualWidth = 0; // that of the first paragraph
    for (const auto& item : element.elements(u"item")) {
        MarkerGroup group;
        group.id = item->attribute(u"id");
        group.layoutType = "block";
        group.layoutX = number(item->attribute(u"x"));
        group.layoutY = number(item->attribute(u"y"));
        group.stepX = number(item->attribute(u"stepX"));
        group.stepY = number(item->attribute(u"stepY"));
        group.layoutWidth = number(item->attribute(u"w"));
        // A paragraph without a width takes that of the first, or 500 if there is none yet. Widths
        // of 0, 300 and 0 become 500, 300 and 500.
        if (group.layoutWidth == 0)
            group.layoutWidth = usualWidth > 0 ? usualWidth : 500;
        if (usualWidth == 0)
            usualWidth = group.layoutWidth;
        // The paragraph's own spacing wins; the element's is the fallback.
        group.brLineSpacing
            = number(item->attribute(u"linespacing"), number(element.attribute(u"linespacing")));
        group.isFixed = item->attribute(u"block").toLower() == "fixed";
        // A leading of 0 counts as given: "0" makes the paragraph follow on, while a missing one
        // becomes -1 and doesn't.
        group.followsOn = number(item->attribute(u"leading"), -1) >= 0;

        const auto text = markup(*item, u"text");
        // An empty paragraph adds no group, yet as the first one it has already set the usual
        // width.
        if (text.isEmpty())
            continue;
        MarkerObject word{ { .styleOptions = getStyleOptions(*item, style) } };
        // The size before push_back is the index that the group is about to get. As empty
        // paragraphs are skipped, texts "A", "" and "B" get groups 0 and 1 for A and B.
        word.group = content.groupOrders.size();
        word.options = getItemOptions(*item, options);
        content.groupOrders.push_back(std::move(group));
        words.addParagraph(text, word);
    }
    return content;
}

} // namespace engine
