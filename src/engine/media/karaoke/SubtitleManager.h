#pragma once

#include "engine/media/karaoke/Captions.h"
#include "engine/media/player/TovrinMediaPlayer.h"
#include "runtime/text/RichLabel.h"

namespace engine {

// Lets the texts of a medium follow it: a line with what is being said, and the tapescript, all that is said,
// in which it stands out. A tap on a part of the tapescript plays from there. Who is muted in the player's
// list of speakers isn't heard while the tapescript is shown.
class SubtitleManager : public runtime::Owner {
public:
    SubtitleManager(TovrinMediaPlayer& player, runtime::RichLabel& tapescriptDisplay,
        runtime::RichLabel& captionsDisplay);

    // They count for files that are read later.
    CaptionStyle style;
    bool showSpeakersName = true;

    void setCaptionsUrl(const QString& address); // a file that can't be read leaves the medium without texts
    void parseCaptions(const QByteArray& xml);
    void setTapescriptShown(bool isShown) { _isTapescriptShown = isShown; }
    void dispose();

private:
    using Line = Captions::Line;
    struct Entry { // a link of the tapescript, which is called by its place in the list
        Line line;
        QString speaker;
        bool isTitle = false;
    };

    void listSpeakers();
    void listEntries();
    void writeTapescript();
    void mute(const runtime::Event& change);
    void playFrom(const runtime::Event& tap);
    void check() { checkTime(_player.media().time()); }
    void checkTime(double time);
    int entryAt(double time); // -1: nobody speaks
    void highlight(int entry);

    TovrinMediaPlayer& _player;
    runtime::RichLabel& _tapescriptDisplay;
    runtime::RichLabel& _captionsDisplay;
    bool _isTapescriptShown = false;

    std::optional<Captions> _captions;
    std::vector<Entry> _entries;
    QStringList _muted;
    int _highlighted = -1;
    int _tapped = -1; // counts before all others until it is heard, at most for some checks
    int _checksForTapped = 0;
    runtime::Timer _clock{ [this] {
        check();
    } };
};

} // namespace engine
