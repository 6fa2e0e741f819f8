/*
 * Describes how the library's buttons and its two login fields are drawn, and registers these
 * looks and skins by name. Small functions put a button's look together from layers and labels
 * that are bound to states; addLibraryLooks hands the results to the runtime's registries. The
 * names are the link to the screens: InfoPage gives its button the word "BackButton", so a name
 * changed here has to change there too.
 */
#include "library/screens/LibraryLooks.h"

#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace library {
namespace {

using enum ButtonState;

// A large card to choose a profile by.
ButtonLook profile(const QString& name, const QString& pictogram)
{
    // Layers stand in the order in which they are drawn: the hovered and pressed plates cover the
    // card, and the signs come after them. The pictogram is listed twice so that its Paper version
    // covers the Accent one while the card is down.
    const auto card = plate(theme::Paper).edged({ theme::Hairline });
    return { .name = name,
        .layers
        = { card, card.filled(theme::PaperHovered).in(OverStates), plate(theme::Pressed).in(DownStates),
            sign(pictogram, theme::Accent, 72), sign(pictogram, theme::Paper, 72).in(DownStates) },
        .minimum = { 120, 120 } };
}

// A round sign that stands on the corner of a cover.
ButtonLook badge(const QString& name, const QString& pictogram)
{
    // The pressed layer is derived from this ground and not from the layer with the shadow, so it
    // keeps the edge but adds no second shadow.
    const auto ground = disc(theme::Graphite).edged({ theme::Paper, 2 });
    return { .name = name,
        .layers = { ground.with({ { .blur = 4, .distance = 1 } }),
            ground.filled(theme::Pressed).in(DownStates), sign(pictogram, theme::Paper) },
        .minimum = theme::Finger };
}

// What can be done with a book: the sign, then the word.
ButtonLook action(const QString& name, const QString& pictogram, QColor ground, QColor color, QColor word)
{
    // The word's left margin of 36 below leaves room for this sign, so the two have to be changed
    // together.
    const auto icon = sign(pictogram, color).placed(atLeft(12, 20));
    const LabelLook label{ .color = word, .weight = QFont::Bold, .place = { .margins = { 36, 8, 12, 8 } } };
    // A copy, so that the pressed word keeps weight and margins and doesn't move; only its colour
    // and states differ.
    auto pressed = label;
    pressed.states = DownStates;
    pressed.color = theme::Paper;
    // A Paper ground gets a Hairline edge, another ground an edge of its own colour: the edge
    // shows on DownloadButton, but not on UpdateButton, which is Graphite.
    return { .name = name,
        .layers = { plate(ground).edged({ ground == theme::Paper ? theme::Hairline : ground }),
            plate(theme::Pressed).in(DownStates), icon, icon.filled(theme::Paper).in(DownStates) },
        .labels = { label, pressed },
        .minimum = theme::Finger };
}

// A field that says by a sign what it is for.
class SignedInputSkin : public Skin {
public:
    explicit SignedInputSkin(QString pictogram)
        : _pictogram(std::move(pictogram))
    {
    }

private:
    void build() override
    {
        // Made first, so that it lies behind the sign and the text. stateApplied uses it without a
        // test and relies on build having run.
        _plate = make<Plate>(theme::Paper, theme::Corner);
        _plate->fillParent();
        make<Icon>(_pictogram, 24, theme::SecondaryText)->wish({ .left = 16, .verticalCenter = 0 });
        part<View>("textDisplay")->wish({ .left = 0, .right = 0, .top = 12, .bottom = 12 });
        wish({ .minHeight = 52 });
    }
    void stateApplied() override
    {
        // Both cases set a border, so a field that loses the focus gets its Hairline back.
        _plate->setBorder(isIn("focused") ? Border{ theme::Accent, 2 } : Border{ theme::Hairline });
    }

    QString _pictogram;
    std::shared_ptr<Plate> _plate;
};

} // namespace

void addLibraryLooks()
{
    once([] {
        looks::add({
            looks::onBar("GridMenuButton", "grid"),
            looks::onBar("ListMenuButton", "list"),
            looks::onBar("RefreshMenuButton", "refresh"),
            looks::onBar("ProfilMenuButton", "user"),
            looks::onBar("GlobalMenuButton", "menu"),
            looks::entry("AdminMenuEntry", "admin"),
            looks::entry("AboutMenuEntry", "about"),
            looks::entry("HelpMenuEntry", "help"),
            profile("StudentProfileButton", "pupil"),
            profile("TeacherProfileButton", "teacher"),
            profile("AdminProfileButton", "admin"),
            action("DownloadButton", "download", theme::Paper, theme::Accent, theme::Text),
            action("UpdateButton", "update", theme::Graphite, theme::Paper, theme::Paper),
            looks::onPaper("RemoveRowButton", "remove"),
            looks::onPaper("InfoRowButton", "info"),
            looks::onPaper("BackButton", "back"),
            badge("RemoveBadge", "remove"),
            badge("InfoBadge", "info"),
        });
        // Registered as a function that makes a new skin at each call, since a skin holds the
        // plate of one field.
        skins::add("LoginInputSkin", [] { return std::make_shared<SignedInputSkin>("user"); });
        skins::add("PasswordInputSkin", [] { return std::make_shared<SignedInputSkin>("lock"); });
    });
}

} // namespace library
