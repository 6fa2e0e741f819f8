#pragma once

#include "runtime/events/Once.h"
#include "runtime/looks/ButtonState.h"
#include "runtime/looks/Theme.h"
#include "runtime/views/Filter.h"

#include <QMarginsF>
#include <QSizeF>

#include <vector>

namespace runtime {

// One colour or a gradient; none draws nothing.
struct Fill {
    struct Stop {
        double at;
        QColor color;
        bool operator==(const Stop&) const = default;
    };

    Fill() = default;
    Fill(QRgb color)
        : Fill(theme::rgb(color))
    {
    }
    Fill(Qt::GlobalColor color)
        : Fill(QColor(color))
    {
    }
    Fill(QColor color)
        : stops{ { 0, color } }
    {
    }
    // Degrees, clockwise: 90 runs from the top down, 0 from the left to the right.
    static Fill gradient(std::vector<Stop> stops, double angle = 90);
    static Fill gradient(QColor first, QColor last, double angle = 90)
    {
        return gradient({ { 0, first }, { 1, last } }, angle);
    }
    // The colour that the button itself was given, as for the swatches of a palette.
    static Fill ofButton();

    bool isEmpty() const { return stops.empty() && !isOfButton; }

    std::vector<Stop> stops;
    double angle = 90;
    bool isOfButton = false;
};

struct Border {
    QColor color = Qt::transparent;
    double width = 1; // drawn inside the edge
};

struct Corners {
    constexpr Corners(double all = 0)
        : Corners(all, all, all, all)
    {
    }
    constexpr Corners(double topLeft, double topRight, double bottomRight, double bottomLeft)
        : topLeft(topLeft)
        , topRight(topRight)
        , bottomRight(bottomRight)
        , bottomLeft(bottomLeft)
    {
    }
    double topLeft, topRight, bottomRight, bottomLeft;
};
inline constexpr Corners Round = 10000; // as round as the sides allow: a circle or a pill

// Where something lies in the button's box: inside the margins, stretched along each side that has no
// length of its own. Margins may be negative.
struct Place {
    QSizeF size{ 0, 0 };
    Qt::Alignment align = Qt::AlignCenter;
    QMarginsF margins{};

    QRectF in(QSizeF box) const;
    Place movedBy(double x, double y) const;
};

// One thing that a look draws: a pictogram or a caption when it names one, else a plate. What looks
// different in another state is another layer.
struct Layer {
    ButtonStates states = AllStates;
    QString pictogram{};
    QString caption{}; // a text of the look's own, not the button's label
    double textSize = theme::SmallText;
    Fill fill{};
    Border border{};
    Corners corners{};
    Place place{};
    double rotation = 0; // degrees about its middle
    double alpha = 1;
    ButtonStates faint{}; // at a third of its opacity
    bool isMultiplied = false; // its colours multiply with what lies beneath the button
    Filters filters{};

    double alphaIn(ButtonState state) const { return faint.testFlag(state) ? 0.3 * alpha : alpha; }

    // The same layer, changed in one thing.
    Layer in(ButtonStates value) const { return but(&Layer::states, value); }
    Layer filled(Fill value) const { return but(&Layer::fill, std::move(value)); }
    Layer edged(Border value) const { return but(&Layer::border, value); }
    Layer rounded(Corners value) const { return but(&Layer::corners, value); }
    Layer placed(Place value) const { return but(&Layer::place, value); }
    Layer sized(double side) const { return placed({ .size = { side, side } }); } // in the middle
    Layer inset(double margin) const { return placed({ .margins = { margin, margin, margin, margin } }); }
    Layer turned(double degrees) const { return but(&Layer::rotation, degrees); }
    Layer faded(double value) const { return but(&Layer::alpha, value); }
    Layer faintIn(ButtonStates value) const { return but(&Layer::faint, value); }
    Layer with(Filters value) const { return but(&Layer::filters, std::move(value)); }

private:
    template <class T>
    Layer but(T Layer::*field, T value) const
    {
        auto changed = *this;
        changed.*field = std::move(value);
        return changed;
    }
};

// How the button's own label is written.
struct LabelLook {
    ButtonStates states = AllStates;
    QColor color = theme::Text;
    double size = theme::BodyText;
    QFont::Weight weight = QFont::Normal;
    bool isUnderlined = false;
    Place place{ .margins = { theme::Gap, theme::Step, theme::Gap, theme::Step } };

    QFont font() const;
};

// The look of one kind of button: a row of a table. The rows live as long as the application.
//
//     {.name = "SaveButton",
//      .layers = {{.fill = theme::Accent, .corners = theme::Corner},
//                 {.states = DownStates, .fill = theme::AccentPressed, .corners = theme::Corner}},
//      .labels = {{.color = theme::Paper}}}
struct ButtonLook {
    QString name;
    std::vector<Layer> layers{}; // back to front; every one that names the state is drawn
    std::vector<LabelLook> labels{}; // the last one that names the state holds; none: no label is shown
    QSizeF minimum{ 21, 21 };
    QSizeF fixed{ 0, 0 }; // a length above 0 is kept whatever room there is
    ButtonStates dimmed = DisabledStates; // the whole button, label included, at half opacity
    bool isTinted = true; // takes the tint, all but the label
    double touchMargin = 0; // answers presses this far outside its box

    const LabelLook* labelIn(ButtonState state) const;
    double alphaIn(ButtonState state) const { return dimmed.testFlag(state) ? 0.5 : 1; }
    QSizeF sizeFor(QSizeF label) const; // the natural size around a label of that size
};

// All looks by name, which are names of skins, too.
namespace looks {
void add(std::vector<ButtonLook> rows);
const ButtonLook* find(const QString& name); // none: no such look
const std::vector<const ButtonLook*>& all();
} // namespace looks

} // namespace runtime
