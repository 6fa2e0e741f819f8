/*
 * Lays out the player, picture and texts for the states that KaraokeComponent::skinState() names.
 * build() sorts these states into three overlapping groups, and the other methods ask for the
 * groups; only type1 is also asked for by name. A new state goes through stateApplied(), which
 * calls for a new layout. placeCaptions() runs at the end of layOut() and also when the player or
 * the caption text has updated, since the captions follow the control bar.
 */
#include "engine/media/karaoke/KaraokeSkin.h"

#include "engine/media/karaoke/KaraokeComponent.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Scroller.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double Edge = 20;
constexpr double Bar = TovrinMediaPlayer::BAR_H;

// The picture, or the film in its place; beside it the tapescript, and over the control bar what is being
// said.
class KaraokeComponentSkin : public Skin {
    void build() override;
    void stateApplied() override;
    void layOut(QSizeF size) override;
    void layOutOverPicture(QSizeF size);
    void placeCaptions();

    std::shared_ptr<PictureView> _picture;
    std::shared_ptr<Plate> _scriptGround;
    std::shared_ptr<Scroller> _script;
    std::shared_ptr<TovrinMediaPlayer> _player;
    std::shared_ptr<View> _captionsLine;
    std::shared_ptr<Plate> _captionsGround;
    std::shared_ptr<RichLabel> _captions;
};

void KaraokeComponentSkin::build()
{
    const QStringList withCaptions{ "withCaptions", "withCaptionsAndTapescript", "audioWithCaptions",
        "audioWithCaptionsAndTapescript" };
    stateGroup("captionsVisible", withCaptions);
    stateGroup("tapescriptVisible",
        { "withTapescript", "withCaptionsAndTapescript", "audioWithTapescript",
            "audioWithCaptionsAndTapescript", "type1" });
    // type1 counts as audio so that placeCaptions() hides the captions; layOut() takes it aside
    // before it asks for this group.
    stateGroup("audioStates",
        { "audioNormal", "audioWithCaptions", "audioWithTapescript", "audioWithCaptionsAndTapescript",
            "type1" });

    _picture = part<PictureView>("loader");
    _scriptGround = make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline });
    _script = part<Scroller>("scriptDisplay");
    auto text = std::make_shared<RichLabel>();
    _script->setContent(text);
    offer("tapescriptDisplay", text);

    _player = part<TovrinMediaPlayer>("player");
    _player->listen(view::UpdateComplete, this, &KaraokeComponentSkin::placeCaptions);
    _captionsLine = make<View>();
    _captionsLine->setLayout(column({ .across = Align::Center }));
    _captionsGround = _captionsLine->make<Plate>(theme::rgb(0xFFFFFF, 225), theme::Corner);
    _captionsGround->setLayout(column({ .padding = { theme::Gap, 4, theme::Gap, 4 } }));
    _captions = _captionsGround->make<RichLabel>();
    _captions->setAlign(Qt::AlignHCenter);
    _captions->listen(view::UpdateComplete, this, &KaraokeComponentSkin::placeCaptions);
    offer("captionsDisplay", _captions);
}

void KaraokeComponentSkin::stateApplied()
{
    const bool hasScript = isIn("tapescriptVisible");
    _script->show(hasScript);
    _scriptGround->show(hasScript);
    _scriptGround->setFill(theme::rgb(0xFFFFFF, isIn("type1") ? 215 : 255)); // the picture shines through
    // layOut() reads the state too; the old places would stay without this.
    invalidateLayout();
}

void KaraokeComponentSkin::layOut(QSizeF size)
{
    if (isIn("type1")) {
        layOutOverPicture(size);
    } else {
        // At a width of 1000 with the tapescript, room is 600 and script 360: the player's column
        // runs from 20 to 620, the text's sheet from 640 to 980.
        const auto room
            = isIn("tapescriptVisible") ? std::round(size.width() * 0.6) : size.width() - 2 * Edge;
        const auto script = size.width() - room - 2 * Edge; // with its edge
        // Unset takes back what layOutOverPicture() may have set before, here the centring.
        _scriptGround->wish({ .left = Unset,
            .right = Edge,
            .top = Edge,
            .bottom = Edge,
            .horizontalCenter = Unset,
            .width = script - Edge });
        // Inside the sheet by 12 at each side, hence 24 less in width.
        _script->wish({ .left = Unset,
            .right = Edge + 12,
            .top = Edge + 12,
            .bottom = Edge + 12,
            .horizontalCenter = Unset,
            .width = script - Edge - 24 });
        _picture->wish({ .left = Edge, .right = script + Edge, .top = Edge, .bottom = Bar + 2 * Edge });
        // Audio has its player at the bottom of the column. A film is centred in it: the shift of
        // -script / 2, here -180, moves its middle from 500 to 320, halfway between 20 and 620.
        if (isIn("audioStates"))
            _player->wish({ .left = Edge,
                .bottom = 0,
                .horizontalCenter = Unset,
                .verticalCenter = Unset,
                .width = room });
        else
            _player->wish({ .left = Unset,
                .bottom = Unset,
                .horizontalCenter = -script / 2,
                .verticalCenter = 0,
                .width = Unset,
                .maxWidth = room,
                .maxHeight = size.height() - 2 * Edge });
    }
    Skin::layOut(size);
    // After Skin::layOut(), as it reads where the control bar has come to lie.
    placeCaptions();
}

// All the text on a sheet over the picture; the control bar lies below the component.
void KaraokeComponentSkin::layOutOverPicture(QSizeF size)
{
    constexpr double BelowScript = 60, BarBelowEdge = 38;
    // Up to 560, less in a narrow component: 500 leaves 460.
    const auto width = std::min(560.0, size.width() - 2 * Edge);
    _picture->wish({ .left = Edge, .right = Edge, .top = Edge, .bottom = 0 });
    _scriptGround->wish({ .left = Unset,
        .right = Unset,
        .top = 2 * Edge,
        .bottom = BelowScript,
        .horizontalCenter = 0,
        .width = width });
    // Further in than the sheet by Edge on all four sides.
    _script->wish({ .left = Unset,
        .right = Unset,
        .top = 3 * Edge,
        .bottom = BelowScript + Edge,
        .horizontalCenter = 0,
        .width = width - 2 * Edge });
    _player->wish({ .left = Edge,
        .bottom = -BarBelowEdge,
        .horizontalCenter = Unset,
        .verticalCenter = Unset,
        .width = size.width() - 2 * Edge });
}

// Over the film, as wide as its control bar.
void KaraokeComponentSkin::placeCaptions()
{
    constexpr double AboveBar = 10;
    const bool isSeen = isIn("captionsVisible") && !isIn("audioStates");
    // Without text the padding alone would show as a small empty plate.
    _captionsGround->setVisible(isSeen && !_captions->text().text().isEmpty());
    if (!isSeen || !_player->videoControls)
        return;
    // Through the stage, because the bar lies inside the player and its place is needed in this
    // skin's own coordinates. With a height of 600 and the bar's top at 540, bottom is 70.
    const auto corner = fromStage(_player->videoControls->toStage({ 0, 0 }));
    const auto width = _player->videoControls->width();
    _captionsLine->wish({ .left = corner.x(), .bottom = height() - corner.y() + AboveBar, .width = width });
    // Two gaps less, for the padding of _captionsGround.
    _captions->wish({ .maxWidth = width - 2 * theme::Gap });
}

} // namespace

void addKaraokeSkin()
{
    once([] {
        skins::add<KaraokeComponentSkin>("KaraokeComponentSkin");
        // The key is the name from KaraokeComponent::styleClasses().
        StyleSheet::shared().addDefaults({ { "KaraokeComponent", "KaraokeComponentSkin" } });
    });
}

} // namespace engine
