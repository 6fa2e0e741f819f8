#include "library/screens/LibraryLooks.h"

#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace library {
namespace {

using enum ButtonState;

// A large card to choose a profile by.
ButtonLook profile(const QString& name, const QString& pictogram)
{
    const Border hairline{ theme::Hairline };
    const Place middle{ .size = { 72, 72 } };
    return { .name = name,
        .layers = { { .fill = theme::Paper, .border = hairline, .corners = theme::Corner },
            { .states = OverStates,
                .fill = theme::PaperHovered,
                .border = hairline,
                .corners = theme::Corner },
            { .states = DownStates, .fill = theme::Pressed, .corners = theme::Corner },
            { .pictogram = pictogram, .fill = theme::Accent, .place = middle },
            { .states = DownStates, .pictogram = pictogram, .fill = theme::Paper, .place = middle } },
        .minimum = { 120, 120 } };
}

// A round sign that stands on the corner of a cover.
ButtonLook badge(const QString& name, const QString& pictogram)
{
    const Filters shadow{ { .blur = 4, .distance = 1 } };
    return { .name = name,
        .layers
        = { { .fill = theme::Graphite, .border = { theme::Paper, 2 }, .corners = Round, .filters = shadow },
            { .states = DownStates, .fill = theme::Pressed, .border = { theme::Paper, 2 }, .corners = Round },
            { .pictogram = pictogram, .fill = theme::Paper, .place = { .size = { 24, 24 } } } },
        .minimum = { theme::Touch, theme::Touch } };
}

// What can be done with a book: the sign, then the word.
ButtonLook action(const QString& name, const QString& pictogram, QColor plate, QColor sign, QColor word)
{
    const Border hairline{ plate == theme::Paper ? theme::Hairline : plate };
    const Place leading{ .size = { 20, 20 }, .align = Qt::AlignLeft, .margins = { 12, 0, 0, 0 } };
    const Place beside{ .margins = { 36, 8, 12, 8 } };
    return { .name = name,
        .layers = { { .fill = plate, .border = hairline, .corners = theme::Corner },
            { .states = DownStates, .fill = theme::Pressed, .corners = theme::Corner },
            { .pictogram = pictogram, .fill = sign, .place = leading },
            { .states = DownStates, .pictogram = pictogram, .fill = theme::Paper, .place = leading } },
        .labels = { { .color = word, .weight = QFont::Bold, .place = beside },
            { .states = DownStates, .color = theme::Paper, .weight = QFont::Bold, .place = beside } },
        .minimum = { theme::Touch, theme::Touch } };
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
        _plate = make<Plate>(theme::Paper, theme::Corner);
        _plate->fillParent();
        make<Icon>(_pictogram, 24, theme::SecondaryText)->wish({ .left = 16, .verticalCenter = 0 });
        part<View>("textDisplay")->wish({ .left = 0, .right = 0, .top = 12, .bottom = 12 });
        wish({ .minHeight = 52 });
    }
    void stateApplied() override
    {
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
        skins::add("LoginInputSkin", [] { return std::make_shared<SignedInputSkin>("user"); });
        skins::add("PasswordInputSkin", [] { return std::make_shared<SignedInputSkin>("lock"); });
    });
}

} // namespace library
