/*
 * Answers what holds for an exercise before its own data is read, from a document of defaults laid
 * over the built-in values. The constructor works out the settings of both roles once and keeps
 * them. Styles and options are read from the document at each call, through element(), which hands
 * out an empty element where there is none, so the built-in values remain. settings() starts from
 * a copy of the kept settings, describes the activities by kinds and traits, and lays the filters
 * that fit over the copy in document order, so a later filter wins over an earlier one.
 */
#include "engine/exercises/format/ExerciseDefaults.h"

#include <QRegularExpression>

#include <algorithm>

namespace engine {

using namespace reading;

namespace {

// How many of an activity's items are judged, and how many have other right answers too.
struct Tally {
    QStringView kind;
    int items = 0;
    int correctable = 0;
    int proposed = 0;

    void add(const ItemOptions& options)
    {
        ++items;
        // A bool adds 0 or 1, so this counts the items whose flag is set.
        correctable += options.correctable;
        proposed += options.proposed;
    }
    void addAll(const auto& activity)
    {
        for (const auto& item : activity.items)
            add(item.options);
    }
    // Here the judged items lie one level deeper, in groups. This overload is chosen over the
    // template for such an activity, so each field counts, not each group.
    void addAll(const QcmContent& activity)
    {
        for (const auto& group : activity.items) {
            for (const auto& item : group.fields)
                add(item.options);
        }
    }
};

std::vector<Tally> tallies(const std::vector<ActivityContent>& activities)
{
    std::vector<Tally> tallies;
    const auto count = [&]<class Activity>(const Activity& activity) {
        // A linked activity leaves no tally, so it adds neither a kind nor a trait to what filters
        // are compared with.
        if (activity.linked)
            return;
        Tally tally{ .kind = Activity::Kind };
        tally.addAll(activity);
        tallies.push_back(tally);
    };
    for (const auto& activity : activities)
        std::visit(count, activity);
    return tallies;
}

// The texts that hold for these activities: "all_proposed:true", "ext_correctable:false" and so on.
QStringList traitsOf(const std::vector<Tally>& tallies)
{
    QStringList traits;
    for (const auto& [name, count] :
        { std::pair("proposed", &Tally::proposed), std::pair("correctable", &Tally::correctable) }) {
        for (const bool wanted : { true, false }) {
            // Counts the items whose flag has the wanted value; for false these are the rest. With
            // 5 items of which 3 are correctable, true fits 3 and false fits 2, so both
            // "ext_correctable:true" and "ext_correctable:false" hold, and neither of the "all"
            // texts.
            const auto fitting = [&](const Tally& one) {
                return wanted ? one.*count : one.items - one.*count;
            };
            const auto all = [&](const Tally& one) {
                // Without the first test an activity with no items would fit true and false alike,
                // as 0 equals 0.
                return one.items > 0 && fitting(one) == one.items;
            };
            const auto some = [&](const Tally& one) {
                return fitting(one) > 0;
            };
            const auto trait = QString("_%1:%2").arg(name, wanted ? "true" : "false");
            if (std::ranges::all_of(tallies, all))
                traits << "all" + trait;
            if (std::ranges::any_of(tallies, some))
                traits << "ext" + trait;
        }
    }
    return traits;
}

// Kinds are looked for within the names of all: "fill&qcm" wants both, "fill,qcm" one of them.
bool isForKinds(const QString& type, const QStringList& kinds)
{
    if (type == "*")
        return true;
    // The search is for a part of the joined text, so a piece of a kind's name is enough to be
    // found. An empty type is found too and thus fits all kinds.
    const auto names = kinds.join('|');
    const auto isThere = [&](const QString& kind) {
        return names.contains(kind);
    };
    const auto together = type.split('&');
    // The list has one entry an activity, repeats included, so two activities of one kind are
    // enough for its size. "*&fill" fits any two activities if one of them is of kind "fill".
    if (together.size() > 1 && kinds.size() > 1
        && std::ranges::all_of(together, [&](const auto& kind) { return kind == "*" || isThere(kind); }))
        return true;
    return std::ranges::any_of(type.split(','), isThere);
}

// The exercise's styles make the pattern and the filter's attribute is the text searched:
// "big,red" becomes "big|red" and fits a filter whose style contains either. A filter without the
// attribute fits any exercise; one with it doesn't fit an exercise that has no styles, nor one
// whose styles make no valid pattern.
bool isForStyle(const Xml& filter, QString styles)
{
    if (!filter.hasAttribute(u"style"))
        return true;
    if (const auto comma = styles.indexOf(','); comma >= 0)
        styles[comma] = '|'; // only the first one parts two styles
    const QRegularExpression pattern(styles);
    return !styles.isEmpty() && pattern.isValid() && pattern.match(filter.attribute(u"style")).hasMatch();
}

} // namespace

ExerciseDefaults::ExerciseDefaults(Xml::Ptr document)
    : _document(std::move(document))
{
    if (!_document)
        return;
    // Each role starts from its built-in values, so students keep their 3 attempts unless their
    // element or the document itself says otherwise.
    const auto readRole = [&](const char* role, ExerciseSettings& settings) {
        settings = getExerciseSettings(element(role), settings);
        settings = getExerciseSettings(*_document, settings); // what is for both wins
    };
    readRole("teacher", _settings.teacher);
    readRole("student", _settings.student);
    take(_document->childText(u"showFirstSolution"), _showFirstSolution);
}

StyleOptions ExerciseDefaults::style(const QString& kind) const
{
    return getStyleOptions(element(kind), {});
}

StyleOptions ExerciseDefaults::targetStyle() const
{
    // The looks of dragged tiles are the base, so the target's element needs to give just what
    // differs.
    return getStyleOptions(element("target"), style("drag"));
}

ItemOptions ExerciseDefaults::options(const QString& kind) const
{
    return getItemOptions(element(kind), {});
}

FillOptions ExerciseDefaults::fillOptions() const
{
    FillOptions options;
    // The text for the whole document goes in first as the base; one within the "fill" element
    // then replaces it.
    if (_document)
        options.freeAnswerText = _document->childText(u"fillFreeText");
    return getFillOptions(element("fill"), options);
}

DragOptions ExerciseDefaults::dragOptions() const
{
    return getDragOptions(element("drag"), {});
}

QString ExerciseDefaults::specialChars() const
{
    return _document ? _document->childText(u"special_chars") : QString();
}

RoleSettings ExerciseDefaults::settings(
    const std::vector<ActivityContent>& activities, const QString& styles) const
{
    auto settings = _settings;
    const auto counted = tallies(activities);
    // The traits need at least one tally: with an empty list, every "all" text would hold.
    if (!_document || counted.empty())
        return settings;

    const auto traits = traitsOf(counted);
    QStringList kinds;
    for (const auto& tally : counted)
        kinds << tally.kind.toString();

    for (const auto& filter : _document->elements(u"filter")) {
        const auto params = filter->attribute(u"params");
        const auto isMeant = [&](const QString& trait) {
            // The attribute may list several traits, and one that holds is enough. If it is empty,
            // none is found and the filter is passed over.
            return params.contains(trait);
        };
        if (!isForStyle(*filter, styles) || !isForKinds(filter->attribute(u"type"), kinds)
            || (params != "*" && !std::ranges::any_of(traits, isMeant)))
            continue;

        const auto role = filter->attribute(u"role");
        // A role that names both goes to the students' settings alone; "*" is what reaches both. A
        // role that names neither changes nothing.
        const bool isForStudents = role == "*" || role.contains("student");
        if (isForStudents)
            settings.student = getExerciseSettings(*filter, settings.student);
        if (role == "*" || (!isForStudents && role.contains("teacher")))
            settings.teacher = getExerciseSettings(*filter, settings.teacher);
    }
    return settings;
}

Xml& ExerciseDefaults::element(const QString& name) const
{
    // One empty element serves all objects of this class, so callers must only read from what they
    // get; a change to it would show up everywhere.
    static const auto Empty = Xml::element("none");
    const auto element = _document ? _document->child(name) : nullptr;
    return element ? *element : *Empty;
}

} // namespace engine
