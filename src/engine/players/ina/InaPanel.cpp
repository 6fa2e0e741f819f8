/*
 * Draws the line about a clip: logo, title with details, and a button to learn more. The
 * constructor builds the parts once, and setInaData() refills them for each clip. The listeners
 * read _clip at the moment of the click, so they lead to the clip shown last.
 */
#include "engine/players/ina/InaPanel.h"

#include "runtime/components/Plate.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/system/OtherApplications.h"

#include <algorithm>

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

// 42, which with the line's padding of 4 above and below makes up the height of 50.
constexpr double LogoHeight = InaPanel::Height - 8;

ButtonLook moreLook()
{
    using enum ButtonState;
    const LabelLook label{ .color = theme::OnGraphite, .size = theme::SmallText };
    // A copy that differs in colour and counts only while the button is down.
    auto pressed = label;
    pressed.states = Down;
    pressed.color = theme::Hairline;
    return { .name = "InaSavoirButtonSkin",
        .layers = { plate(theme::GraphiteSelected), plate(theme::SecondaryText).in(Over),
            plate(theme::Graphite).in(Down) },
        .labels = { label, pressed },
        .minimum = { theme::Touch, 36 } };
}

} // namespace

InaVO::InaVO(const Value& clip)
    : titre(clip["titre"].toText())
    , diffuseur(clip["diffuseur"].toText())
    , date_diffusion(clip["date_diffusion"].toText())
    , duree(clip["duree"].toText())
    , logo(clip["logo"].toText())
    , logourl(clip["logourl"].toText())
    , en_savoir_plus(clip["en_savoir_plus"].toText())
{
}

InaPanel::InaPanel()
{
    once([] { looks::add({ moreLook() }); });
    wish({ .height = Height });
    make<Plate>(theme::Graphite, Corners(theme::Corner, theme::Corner, 0, 0))->fillParent();
    auto line = make<View>();
    line->fillParent();
    line->setLayout(row({ .gap = 12, .padding = { 12, 4, 24, 4 }, .across = Align::Center }));

    _image = line->make<PictureView>();
    _image->wish({ .height = LogoHeight });
    _image->listen(picture::Complete, this, [this] {
        const auto size = _image->picture()->size();
        // The width follows the picture's proportions, up to twice the panel's height: 200 by 100
        // becomes 84 wide, while 600 by 100 would need 252 and is held at 100.
        _image->wish({ .width = std::min(LogoHeight * size.width() / size.height(), 2 * Height) });
        _image->show(true);
    });
    _image->listen(picture::Error, this, [this] { _image->show(false); });
    _image->listen(
        pointer::Click, this, [this] { OtherApplications::current().openInBrowser(_clip.logourl); });

    auto texts = line->make<View>();
    texts->setLayout(column({ .gap = 0, .across = Align::Stretch }));
    // The texts take what logo and button leave, which keeps the button at the end of the line.
    texts->wish({ .percentWidth = 100 });
    _title = texts->make<Label>("", theme::SmallText, theme::OnGraphite);
    _title->setWeight(QFont::Bold);
    _details = texts->make<Label>("", theme::SmallText, theme::Hairline);
    _details->setName("details");

    _inaBtn = line->make<Button>("En savoir plus");
    _inaBtn->setName("inaBtn");
    _inaBtn->setSkinName("InaSavoirButtonSkin");
    _inaBtn->listen(
        pointer::Click, this, [this] { OtherApplications::current().openInBrowser(_clip.en_savoir_plus); });
}

void InaPanel::setInaData(const InaVO& clip)
{
    _clip = clip;
    // Comes before setSource(): hiding afterwards could undo the show(true) of a picture that is
    // complete at once.
    _image->show(false); // until it is there
    _image->setSource(clip.logo);
    _title->setText(clip.titre);
    QStringList details{ clip.diffuseur, clip.date_diffusion, clip.duree };
    // Drops the empty ones, so that no separator stands alone: "A", "" and "13 min" give "A - 13
    // min".
    details.removeAll({});
    _details->setText(details.join(" - "));
    // Without an address the button would lead nowhere.
    _inaBtn->show(!clip.en_savoir_plus.isEmpty());
}

} // namespace engine
