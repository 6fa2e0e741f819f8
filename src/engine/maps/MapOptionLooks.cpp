/*
 * Describes in layers the buttons that create shapes and the toggles that change nodes, texts and
 * links. Small functions make a picture, a list of layers, of a shape, sign, letter or line.
 * option() lays it on a grey ground that changes with the state, while createTool() recolours the
 * picture itself. mapOptionLooks() collects the results under their names. Skins ask for the looks
 * by these names, so a new name has to be changed on both sides.
 */
#include "engine/maps/MapOptionLooks.h"

#include "engine/maps/ConfigApp.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine::maps {
namespace {

using enum ButtonState;

// For letters, lines and signs; the filled shapes take the lighter ShapeInk.
constexpr auto Ink = theme::rgb(0x333333);
constexpr auto ShapeInk = theme::rgb(0x707070);

using Picture = std::vector<Layer>;

// ---- Pictures

Layer filled(QSizeF size, Corners corners = {})
{
    return { .fill = ShapeInk, .corners = corners, .place = { .size = size } };
}

// The rhomb is a square on its corner: 15 by 15, turned by 45 degrees, is about 21 across. A shape
// that isn't tested for here gets it too.
Picture shapeOf(Shape shape)
{
    if (shape == Shape::Ellipse)
        return { filled({ 24, 16 }, Round) };
    if (shape == Shape::Rectangle)
        return { filled({ 24, 16 }) };
    return { filled({ 15, 15 }).turned(45) };
}

Picture sign(const QString& pictogram)
{
    return { looks::sign(pictogram, Ink) };
}

Picture letter(double size)
{
    return { { .caption = "A", .textSize = size, .fill = Ink } };
}

Picture line(double weight)
{
    return { { .fill = Ink, .place = { .size = { 26, weight } } } };
}

// The order of the layers counts: the box covers part of the line, and the text comes last to lie
// on both. The line is 26 long and the box 22 wide, so some of the line still shows. Without a box
// the text moves by 8, off the line.
Picture labelOn(bool isBox)
{
    auto picture = line(1);
    if (isBox)
        picture.push_back({ .fill = theme::Paper, .border = { Ink }, .place = { .size = { 22, 14 } } });
    auto text = letter(11).front();
    text.caption = "abc";
    if (!isBox)
        text.place = text.place.movedBy(0, 8);
    picture.push_back(text);
    return picture;
}

// ---- Toggles that read as one bar

enum class Segment { First, Middle, Last };

// Only the outer corners are round, so that neighbours meet in straight edges. A bar of two has a
// First and a Last, and no Middle.
Corners cornersOf(Segment segment)
{
    constexpr double Corner = 4.5;
    switch (segment) {
    case Segment::First:
        return { Corner, 0, 0, Corner };
    case Segment::Last:
        return { 0, Corner, Corner, 0 };
    default:
        return {};
    }
}

// The ground layers divide the states among them: a pressed toggle looks like a chosen one at
// rest. The picture comes after them, to lie on top; with fades it turns faint while the toggle is
// disabled.
ButtonLook option(const QString& name, Segment segment, const Picture& picture, bool fades = false)
{
    const bool isMiddle = segment == Segment::Middle;
    const auto ground = [segment](ButtonStates states, unsigned fill, unsigned edge, Filters shadow = {},
                            double alpha = 1) {
        return Layer{ .states = states,
            .fill = theme::rgb(fill),
            .border = { theme::rgb(edge) },
            .corners = cornersOf(segment),
            .alpha = alpha,
            .filters = std::move(shadow) };
    };
    // Falls inward: beside it lies the next one.
    const auto shadow = [](double alpha, double blur, double distance) {
        // The alpha becomes a whole number and loses its fraction: 0.55 gives 140, not 140.25.
        return Filters{
            { .color = theme::rgb(0, int(255 * alpha)), .blur = blur, .distance = distance, .inner = true }
        };
    };
    ButtonLook look{ .name = "maps." + name,
        .layers = { ground(Up, 0xDBDCDD, 0xB3B3B3), ground(Over, 0xCCCCCC, 0x999999),
            ground(Down | UpAndSelected, 0xCCCCCC, 0x999999, shadow(0.7, 6, 2)),
            ground(OverAndSelected, 0xBAB8B8, 0x999999, shadow(0.7, 6, 2)),
            isMiddle ? ground(DownAndSelected, 0xBAB8B8, 0x999999, shadow(0.5, 4, 4))
                     : ground(DownAndSelected, 0xC6C7C7, 0x999999, shadow(0.55, 4, 4)),
            isMiddle ? ground(DisabledStates, 0xCCCCCC, 0x999999, {}, 0.3)
                     : ground(DisabledStates, 0xDBDCDD, 0xB3B3B3) },
        .minimum = theme::Finger };
    for (const auto& layer : picture)
        look.layers.push_back(fades ? layer.faintIn(DisabledStates) : layer);
    return look;
}

// Drawn like the node that it makes.
ButtonLook createTool(const QString& name, Picture picture)
{
    // The picture is a copy, so the toggles that share it keep their grey. A turned layer grows
    // more: the square of 15 becomes 19.5, about 27.6 across its corners, and 24 by 16 becomes
    // 28.8 by 19.2. Both fit the minimum of 30.
    for (auto& layer : picture) {
        layer.fill = theme::rgb(0xFFF3E7);
        layer.border = { theme::rgb(0xF7931E), 2 };
        layer.place.size *= layer.rotation != 0 ? 1.3 : 1.2;
    }
    return { .name = "maps." + name, .layers = std::move(picture), .minimum = { 30, 30 }, .touchMargin = 7 };
}

ButtonLook description()
{
    // One sign in four versions, each for its own states. When selected it has the colour of
    // paper, to stand out from the dark plate that lies 4 inside the button.
    const auto text = looks::sign("text", Ink, 20);
    return { .name = "maps.DescriptionBtnSkin",
        .layers = { { .fill = theme::rgb(0xDBDCDD), .border = { theme::rgb(0xB3B3B3) }, .corners = 4.5 },
            { .states = SelectedStates,
                .fill = theme::Graphite,
                .corners = 3,
                .place = { .margins = { 4, 4, 4, 4 } } },
            text.in(Up).filled(theme::SecondaryText), text.in(Over).faded(0.5), text.in(Down | Disabled),
            text.in(SelectedStates).filled(theme::Paper) },
        .minimum = theme::Finger };
}

} // namespace

std::vector<ButtonLook> mapOptionLooks()
{
    using enum Segment;
    const auto rectangle = shapeOf(Shape::Rectangle), ellipse = shapeOf(Shape::Ellipse),
               rhomb = shapeOf(Shape::Rhomb);
    return {
        createTool("CreateRectangleButtonSkin", rectangle),
        createTool("CreateEllipseButtonSkin", ellipse),
        createTool("CreateRhombButtonSkin", rhomb),
        option("EditRectangleButtonSkin", First, rectangle),
        option("EditEllipseButtonSkin", Middle, ellipse),
        option("EditRhombButtonSkin", Last, rhomb),
        option("TextSizeSmallSkin", First, letter(14)),
        option("TextSizeMediumSkin", Middle, letter(18), true),
        option("TextSizeBigSkin", Last, letter(22), true),
        option("BoldBtnSkin", First, sign("bold"), true),
        option("ItalicBtnSkin", Last, sign("italic"), true),
        description(),
        option("LinkWeight1", First, line(1), true),
        option("LinkWeight2", Middle, line(2)),
        option("LinkWeight3", Middle, line(3)),
        option("LinkWeight4", Middle, line(4)),
        option("LinkWeight5", Last, line(5)),
        option("LinkArrow1", First, sign("line")),
        option("LinkArrow2", Middle, sign("lineArrow")),
        option("LinkArrow3", Last, sign("lineArrows")),
        option("LinkLabelStyle1", First, labelOn(false)),
        option("LinkLabelStyle2", Last, labelOn(true)),
    };
}

} // namespace engine::maps
