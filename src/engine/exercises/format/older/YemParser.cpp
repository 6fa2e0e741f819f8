/*
 * Builds the new document around one converter. parse() looks up the type in a fixed table, writes
 * the title, settings and audio, lets the converter fill layout and activity, and adds the picture
 * buttons last. An unknown type ends it before that work, and a converter that answers false
 * discards what was built.
 */
#include "engine/exercises/format/older/YemParser.h"

#include "engine/exercises/format/older/YemKinds.h"
#include "engine/exercises/format/older/YemText.h"

#include <algorithm>

namespace engine {

using namespace yem;

namespace {

// One row of the table: the converter, the name that the activity element takes, and the
// attributes it starts with.
struct Kind {
    QString type;
    Convert* convert;
    QString activity; // its element, and how that looks
    Attributes looks{};
};

Attributes box(const QString& backgroundAlpha, const QString& radius = "4", const Attributes& more = {})
{
    Attributes looks{ { "borderAlpha", "1" }, { "borderColor", "0x000000" }, { "borderRadius", radius },
        { "borderWeight", "0.8" }, { "backgroundAlpha", backgroundAlpha },
        { "backgroundColor", "0xFFFFFF" } };
    looks.insert(looks.end(), more.begin(), more.end());
    return looks;
}

// The match is exact, case included. The table is static, so the pointer returned stays valid
// after the call. TF and MMC share a converter, which tells them apart by the type in the
// Conversion.
const Kind* kindOf(const QString& type)
{
    static const auto Choice = box("1", "4", { { "style", "tick" } });
    static const std::vector<Kind> Kinds{
        { "TF", parseTF, "qcm", Choice },
        { "MMC", parseTF, "qcm", Choice },
        { "MC", parseMC, "qcm", Choice },
        { "Tend", parseTend, "dropdown", box("1", "0") },
        { "Free", parseFree, "fill", box(".3", "4", { { "align", "left" }, { "fontWeight", "normal" } }) },
        { "Digit", parseDigit, "fill", box("1") },
        { "Drag", parseDrag, "drag", box(".5") },
        { "DragT", parseDragT, "drag", box(".5") },
        { "Match", parseMatch, "match",
            { { "layout", "verticalmatch" }, { "grLid", "gr01" }, { "xL", "50" }, { "yL", "50" },
                { "wL", "100" }, { "sL", "50" }, { "grRid", "gr02" }, { "xR", "150" }, { "yR", "50" },
                { "wR", "100" }, { "sR", "50" } } },
        { "RO", parseOrderHorizontal, "order" },
        { "RV", parseOrderVertical, "order" },
        { "Select", parseMarker, "marker",
            { { "color1", "yem_blue" }, { "color2", "yem_yellow" }, { "color3", "yem_orange" },
                { "color4", "yem_green" }, { "borderAlpha", "1" }, { "borderColor", "0xffffff" },
                { "borderWeight", "0.8" }, { "backgroundColor", "0xFFFFFF" } } },
    };
    const auto found = std::ranges::find(Kinds, type, &Kind::type);
    return found == Kinds.end() ? nullptr : &*found;
}

QStringList pictures(const Xml& source)
{
    QStringList files;
    for (const QStringView name : { u"bgimage", u"exeimg" }) {
        for (const auto& element : source.descendants(name)) {
            auto file = element->text();
            if (file.isEmpty())
                continue;
            // The extension is looked for in lower case, but the name is kept as written: MAP.PNG
            // stays, and map becomes map.jpg.
            const auto lower = file.toLower();
            files << (lower.contains(".jpg") || lower.contains(".png") ? file : file + ".jpg");
        }
    }
    return files;
}

// A button for each picture, side by side.
void addPopups(Xml& exercise, const QStringList& pictures)
{
    constexpr int Left = 20, Width = 140, Gap = 10;
    int number = 0;
    for (const auto& picture : pictures) {
        auto& popup = add(exercise, "popup");
        // The place is reckoned before the number grows, so the first button stands at 20 and is
        // popup_btn1, the second at 170 and is popup_btn2.
        auto& button = add(popup, "button",
            { { "x", QString::number(Left + number * (Width + Gap)) }, { "width", QString::number(Width) },
                { "height", "20" } });
        button.setAttribute("id", QString("popup_btn%1").arg(++number));
        add(button, "text", {}, "Mostra l'immagine");
        add(popup, "image", { { "src", picture } });
    }
}

} // namespace

Xml::Ptr YemParser::parse(const Xml& source)
{
    auto exercise = Xml::element("exe");
    auto& layout = add(*exercise, "layout", { { "layout_width", "960" } });
    auto activity = Xml::element("activity");
    // The conversion refers to source, layout and activity without owning them, so it must not
    // outlive this call. The type is filled in afterwards because text() needs the source in
    // place.
    Conversion conversion{ source, {}, layout, *activity };
    conversion.type = conversion.text(u"tipo");
    const auto* kind = kindOf(conversion.type);
    if (!kind)
        return nullptr;

    const auto images = pictures(source);
    add(layout, "title", {}, conversion.text(u"title"));
    add(layout, "assignement", {}, without(conversion.text(u"info"), { "em", "strong" }));
    add(layout, "shownum", {}, conversion.text(u"shownum"));
    if (!images.isEmpty())
        add(layout, "images");

    // A text of one's own can't be checked, only compared.
    const bool isFree = kind->convert == parseFree;
    // A free answer gets the solutions button if the source suggests an answer; the other types
    // get it in any case.
    const bool hasSolutions = !isFree || !conversion.text(u"suggest").isEmpty();
    for (const auto* role : { "teacher", "student" }) {
        auto& settings = add(*exercise, role);
        add(settings, "attempts", {}, "5");
        add(settings, "showCheckAndSolutionButtons", {}, "false");
        add(settings, "enableCheckButton", {}, isFree ? "false" : "true");
        add(settings, "enableSolutionsButton", {}, hasSolutions ? "true" : "false");
    }
    if (const auto audio = conversion.text(u"audio"); !audio.isEmpty())
        add(*exercise, "audio", { { "src", audio } });

    // Until now the activity stood outside the tree under a passing name. Appending it here puts
    // it behind the settings and audio. Its looks are set before the converter runs, which may add
    // attributes of its own.
    exercise->append(activity)->setName(kind->activity);
    for (const auto& [name, value] : kind->looks)
        activity->setAttribute(name, value);
    if (!kind->convert(conversion))
        return nullptr;
    addPopups(*exercise, images);
    return exercise;
}

} // namespace engine
