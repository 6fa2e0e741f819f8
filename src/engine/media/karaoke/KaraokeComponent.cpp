/*
 * Joins a media player, its subtitles and a picture. New data waits for commitProperties(), where
 * start() hands it to the parts. Two flags say which texts are shown: the player's buttons and
 * outside callers change them through the setters, and textsChanged() carries them to the skin
 * state, the buttons and the SubtitleManager.
 */
#include "engine/media/karaoke/KaraokeComponent.h"

#include "engine/media/karaoke/KaraokeSkin.h"

using namespace runtime;

namespace engine {

KaraokeComponent::KaraokeComponent()
{
    addKaraokeSkin();
}

void KaraokeComponent::partAdded(const PartSlot& part)
{
    if (part != player)
        return;
    player->setShowCaptionsButton(true);
    player->setShowTapescriptButton(true);
    player->listen(TovrinMediaPlayer::ToggleCaptions, this,
        [this] { setCaptionsDisplayVisible(!_captionsDisplayVisible); });
    player->listen(TovrinMediaPlayer::ToggleTapescript, this,
        [this] { setTapeScriptDisplayVisible(!_tapeScriptDisplayVisible); });
}

void KaraokeComponent::setData(const Value& data)
{
    _data = data;
    _dataChanged = true;
    invalidateProperties();
    invalidateSkinState();
}

void KaraokeComponent::commitProperties()
{
    Component::commitProperties();
    // The player is tested first, so that the data still counts as new while there is none.
    if (player && std::exchange(_dataChanged, false))
        start();
}

void KaraokeComponent::start()
{
    loader->setSource(_data["image"]);
    // In type1 the tapescript is always shown, and the skin shows captions neither there nor for
    // audio, so these buttons would do nothing.
    player->setShowTapescriptButton(!isType1());
    player->setShowCaptionsButton(!isType1() && !isAudio());

    _subtitles = std::make_unique<SubtitleManager>(*player, *tapescriptDisplay, *captionsDisplay);
    // Captions::read() replaces only what a file names, so these values go in before the captions
    // are asked for.
    if (isType1()) {
        _subtitles->showSpeakersName = false;
        _subtitles->style.tapescriptFontSize = 19;
        _subtitles->style.tapescriptLineHeight = 30;
        _subtitles->style.tapescriptFontFamily = _subtitles->style.titleFontFamily = "TapescriptType1";
    }
    _subtitles->setCaptionsUrl(_data["captions_file"].toText());
    textsChanged();
    const auto medium = _data["media_file"].toText();
    if (medium.isEmpty() && !_data.isNothing())
        setTapeScriptDisplayVisible(true); // whose button goes with the player
    player->setVisible(!medium.isEmpty());
    player->setSource(medium);
}

void KaraokeComponent::dispose()
{
    // Built on the player, so it goes first.
    _subtitles.reset();
    if (player)
        player->dispose();
}

// ---- The texts

void KaraokeComponent::setCaptionsDisplayVisible(bool isVisible)
{
    _captionsDisplayVisible = isVisible;
    textsChanged();
}

void KaraokeComponent::setTapeScriptDisplayVisible(bool isVisible)
{
    _tapeScriptDisplayVisible = isVisible;
    textsChanged();
}

void KaraokeComponent::textsChanged()
{
    invalidateSkinState();
    if (!player)
        return;
    if (player->captionsButton)
        player->captionsButton->setSelected(_captionsDisplayVisible);
    if (player->tapescriptButton)
        player->tapescriptButton->setSelected(_tapeScriptDisplayVisible);
    if (_subtitles)
        _subtitles->setTapescriptShown(_tapeScriptDisplayVisible || isType1());
}

// The names have to match the state groups in KaraokeComponentSkin::build(). With both texts on, a
// film gives "withCaptionsAndTapescript", an .mp3 "audioWithCaptionsAndTapescript". Null data
// gives "normal" whatever the flags say.
QString KaraokeComponent::skinState() const
{
    if (_data.isNothing())
        return "normal";
    if (isType1())
        return "type1";
    const QString texts = _captionsDisplayVisible && _tapeScriptDisplayVisible ? "WithCaptionsAndTapescript"
        : _captionsDisplayVisible                                              ? "WithCaptions"
        : _tapeScriptDisplayVisible                                            ? "WithTapescript"
                                                                               : "Normal";
    return isAudio() ? "audio" + texts : texts[0].toLower() + texts.mid(1);
}

} // namespace engine
