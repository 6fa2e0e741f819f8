/*
 * Draws the calculator and passes its input on; the reckoning itself is done by _calcolatrice.
 * Clicks on the keys and typed characters both arrive in azione() as one code, after which the
 * display takes the text that _calcolatrice holds. The sizes all follow from the key size and the
 * gap, and the keys from one table. Closing is only announced by events, and it is up to the user
 * of the calculator to drop it.
 */
#include "reader/tools/Calc.h"

#include "runtime/components/Plate.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/views/Stage.h"

#include <QFontMetricsF>

using namespace runtime;
using namespace runtime::looks;

namespace reader {
namespace {

constexpr double KeyWidth = 64;
constexpr double KeyHeight = 52;
constexpr double Gap = theme::Step;
constexpr double Inset = 2 * Gap;
// Four keys with three gaps between them and an inset on each side: 256 plus seven times Gap, as
// Inset is two gaps.
constexpr double Width = 4 * KeyWidth + 3 * Gap + 2 * Inset;
constexpr double BandHeight = 52;
constexpr double DisplayHeight = 60;
constexpr double KeysTop = BandHeight + DisplayHeight + Inset;
constexpr double Height = KeysTop + 5 * KeyHeight + 4 * Gap + Inset;

struct Key {
    int code;
    const char* caption;
    int column, row;
    int columns = 1, rows = 1;
};

// Code, caption, column and row, then the cells covered where that is more than one: "=" reaches
// down over rows 3 and 4, "0" across columns 0 and 1. Digits and signs have their character as
// code, which lets the keyboard use the same codes.
constexpr Key Keys[] = {
    { Calcolatrice::Clear, "C", 0, 0 },
    { Calcolatrice::Sqrt, "√", 1, 0 },
    { '/', "÷", 2, 0 },
    { '*', "×", 3, 0 },
    { '7', "7", 0, 1 },
    { '8', "8", 1, 1 },
    { '9', "9", 2, 1 },
    { '-', "−", 3, 1 },
    { '4', "4", 0, 2 },
    { '5', "5", 1, 2 },
    { '6', "6", 2, 2 },
    { '+', "+", 3, 2 },
    { '1', "1", 0, 3 },
    { '2', "2", 1, 3 },
    { '3', "3", 2, 3 },
    { Calcolatrice::Equals, "=", 3, 3, 1, 2 },
    { '0', "0", 0, 4, 2 },
    { '.', ".", 2, 4 },
};

// A key over several cells also covers the gaps between them: two columns make 128 plus one Gap.
double length(int cells, double cell)
{
    return cells * cell + (cells - 1) * Gap;
}

// While a finger holds it, the key's ground turns grey and shines through the colour of what is pressed.
ButtonLook key()
{
    const auto held = [](double alpha) {
        auto color = theme::Pressed;
        color.setAlphaF(float(alpha));
        return color;
    };
    return { .name = "CalcButton",
        .layers = { plate(theme::Paper), plate(theme::Hairline).in(DownStates),
            plate(Fill::gradient(held(0.6375), held(0.85))).in(DownStates),
            plate({}).edged({ theme::Hairline }) },
        .labels = { { .size = theme::HeadingText } },
        .touchMargin = 5 };
}

void addLooks()
{
    // The looks are shared, so they are added once however many calculators are made.
    once([] { looks::add({ key(), looks::onBar("CalcCloseButton", "close") }); });
}

} // namespace

Calc::Calc()
{
    addLooks();
    resizeTo(Width, Height);
    setFocusable(true);
    auto body = make<Plate>(theme::Graphite, theme::Corner);
    body->setFilters({ { .color = theme::rgb(0, 110), .blur = 16, .distance = 4 } });
    body->fillParent();
    body->setPressable(false);

    // The band comes before the title and the close button, so that these lie above it.
    auto band = make<Plate>();
    band->wish({ .left = 0, .right = 0, .top = 0, .height = BandHeight });
    _handle.addGrip(*band);
    make<Label>("Calculatrice", theme::BodyText, theme::OnGraphite)->wish({ .left = Inset, .top = 16 });
    auto close = make<Button>();
    close->setName("btnClose");
    close->setSkinName("CalcCloseButton");
    close->wish({ .right = 4, .top = 4 });
    close->listen(pointer::Click, this, &Calc::onClose);

    addDisplay();
    addKeys();
    listen(key::Up, this, &Calc::onKey);
}

void Calc::addDisplay()
{
    auto display = make<Plate>(theme::Paper, theme::Corner);
    display->moveTo(Inset, BandHeight);
    display->resizeTo(Width - 2 * Inset, DisplayHeight);
    _txt = display->make<Label>("0", theme::TitleText);
    _txt->setName("txt");
    _txt->setAlign(Qt::AlignRight | Qt::AlignVCenter);
    _txt->wish({ .left = 12, .right = 12, .top = 0, .bottom = 0 });
}

void Calc::addKeys()
{
    for (const auto& key : Keys) {
        auto button = make<Button>(QString::fromUtf8(key.caption));
        // The name holds the code and not the caption: "7" is btn_55.
        button->setName("btn_" + (key.code == Calcolatrice::Sqrt ? "sqrt" : QString::number(key.code)));
        button->setSkinName("CalcButton");
        button->moveTo(Inset + key.column * (KeyWidth + Gap), KeysTop + key.row * (KeyHeight + Gap));
        button->resizeTo(length(key.columns, KeyWidth), length(key.rows, KeyHeight));
        button->listen(pointer::Click, this, [this, code = key.code] { azione(code); });
    }
}

void Calc::joinedStage()
{
    // Typed keys reach onKey only with the focus, which can't be taken before there is a stage.
    stage()->setFocus(this);
}

void Calc::azione(int code)
{
    _calcolatrice.azione(code);
    const auto& text = _calcolatrice.txt();
    // A result is shown whole, however long it is.
    const auto room = Width - 2 * Inset - 24;
    // Each text starts again from the full size, so a short one after a long result is large
    // again. The 24 taken off the room are the label's margins of 12 on both sides. The size falls
    // in steps of 2 until the text fits or SmallText is reached.
    auto size = theme::TitleText;
    while (size > theme::SmallText && QFontMetricsF(theme::font(size)).horizontalAdvance(text) > room)
        size -= 2;
    _txt->setTextSize(size);
    _txt->setText(text);
}

void Calc::onKey(KeyEvent& key)
{
    // Keys that give no text, such as Shift, are passed over; of a longer text only the first
    // character counts.
    if (!key.text.isEmpty())
        azione(key.text.at(0).unicode());
}

void Calc::onClose()
{
    // A listener to CLOSE may give up the last other reference; without this one the object would
    // be gone before the second event.
    const auto hold = weak_from_this().lock(); // its user drops it
    dispatch(CLOSE);
    dispatchBubbling(CLOSE_CALC);
}

} // namespace reader
