/*
 * Turns a captions document into timed entries and keeps two labels in step with a player's time.
 * parseCaptions() rebuilds things in a fixed order: entries, the player's speakers, then the
 * tapescript. An entry's place in the list is also the text of its link, so listEntries() and
 * writeTapescript() must walk title and blocks alike. After that the player's events run a clock,
 * whose ticks go through check() to checkTime(), which finds the current entry and passes it on to
 * the captions, the volume and highlight().
 */
#include "engine/media/karaoke/SubtitleManager.h"

#include "engine/media/player/TovrinMediaPlayerEvent.h"
#include "runtime/components/Scroller.h"
#include "runtime/system/FileAddress.h"

#include <QFile>
#include <QFontDatabase>

#include <algorithm>

using namespace runtime;
using namespace std::chrono_literals;

namespace engine {
namespace {

using Tell = TovrinMediaPlayerEvent;

// With the ten checks below, a tapped line keeps its precedence for about one second of ticks; a
// SEEKING event uses up a check as well.
constexpr auto Tick = 100ms;
constexpr int ChecksForTapped = 10;

QFont fontOf(const QString& family, double size)
{
    auto font = theme::font(size);
    if (QFontDatabase::hasFamily(family))
        font.setFamily(family);
    return font;
}

// The markup of one line, its breaks kept. The blank after it is for the next one.
void addLine(TextParagraph& paragraph, const QString& markup, const QString& link)
{
    // Line breaks pass through the markup parser as a private-use character and are turned back
    // span by span, so the parser doesn't meet a bare newline.
    static const QChar Break(0xE000);
    auto lines = RichText::fromMarkup(QString(markup).replace('\n', Break));
    for (auto& part : lines.paragraphs) {
        for (auto& span : part.spans) {
            span.text.replace(Break, '\n');
            span.style.link = link;
            paragraph.spans.push_back(std::move(span));
        }
    }
    paragraph.spans.push_back({ " " });
}

} // namespace

SubtitleManager::SubtitleManager(
    TovrinMediaPlayer& player, RichLabel& tapescriptDisplay, RichLabel& captionsDisplay)
    : _player(player)
    , _tapescriptDisplay(tapescriptDisplay)
    , _captionsDisplay(captionsDisplay)
{
    player.listen(Tell::PLAY, this, [this] { _clock.start(Tick, true); });
    player.listen(Tell::PAUSE, this, [this] { _clock.stop(); });
    player.listen(Tell::SEEKING, this, [this] {
        _clock.start(Tick, true);
        check();
    });
    // The clock stops first, then time 0 is checked by hand, since no further tick would bring the
    // labels back to the beginning.
    player.listen(Tell::STOP, this, [this] {
        _clock.stop();
        checkTime(0);
    });
    tapescriptDisplay.listen(text::Link, this, &SubtitleManager::playFrom);
    if (player.speakersList)
        player.speakersList->listen(SpeakersList::Change, this, &SubtitleManager::mute);
}

void SubtitleManager::dispose()
{
    _clock.stop();
    _player.unlistenAll(this);
    _captions.reset();
    _entries.clear();
}

// ---- The file

void SubtitleManager::setCaptionsUrl(const QString& address)
{
    QFile file(localFile(address));
    parseCaptions(!address.isEmpty() && file.open(QFile::ReadOnly) ? file.readAll() : QByteArray());
}

void SubtitleManager::parseCaptions(const QByteArray& xml)
{
    _clock.stop();
    // What can't be read becomes empty Captions, so _captions has a value for the functions below,
    // which dereference it without asking.
    _captions = Captions::read(xml, style).value_or(Captions());
    _muted.clear();
    _tapped = -1;
    listEntries();
    listSpeakers();
    writeTapescript();
    _captionsDisplay.setText({});
    _captionsDisplay.setFont(fontOf(style.captionsFontFamily, style.captionsFontSize));
    _captionsDisplay.setColor(style.captionsFontColor);
}

void SubtitleManager::listEntries()
{
    _entries.clear();
    // A timed title takes place 0 and the first line place 1. Without times the title gets no
    // entry, and the first line is 0.
    if (_captions->title && _captions->isTitleTimed)
        _entries.push_back({ .line = *_captions->title, .isTitle = true });
    for (const auto& block : _captions->blocks) {
        for (const auto& line : block.lines)
            _entries.push_back({ line, block.speaker });
    }
}

void SubtitleManager::listSpeakers()
{
    std::vector<Speaker> speakers;
    const auto isListed = [&](const QString& name) {
        return std::any_of(
            speakers.begin(), speakers.end(), [&](const auto& speaker) { return speaker.name == name; });
    };
    // The order is that of first appearance: blocks by A, B and A give A, B. With showSpeakersName
    // off the player gets an empty list.
    for (const auto& block : _captions->blocks) {
        if (showSpeakersName && !block.speaker.isEmpty() && !isListed(block.speaker))
            speakers.push_back({ block.speaker });
    }
    _player.setSpeakers(std::move(speakers));
}

void SubtitleManager::writeTapescript()
{
    RichText text;
    int entry = 0;
    if (const auto& title = _captions->title) {
        // Only the family is taken from fontOf() here, so its size of 1 has no effect; the real
        // size stands in the style.
        TextSpan span{ .text = title->text,
            .style = { .size = int(style.titleFontSize),
                .color = style.titleFontColor,
                .family = fontOf(style.titleFontFamily, 1).family() } };
        if (_captions->isTitleTimed)
            span.style.link = QString::number(entry++);
        text.paragraphs.push_back({ { span, { "\n" } }, { .align = Qt::AlignHCenter } });
    }
    for (const auto& block : _captions->blocks) {
        TextParagraph paragraph;
        if (showSpeakersName && !block.speaker.isEmpty())
            paragraph.spans.push_back({ block.speaker + ": ", { .isBold = true } });
        for (const auto& line : block.lines)
            addLine(paragraph, line.text, QString::number(entry++));
        // Done after the lines are added, so the name is dimmed too. A colour that the markup gave
        // a span is kept.
        if (_muted.contains(block.speaker)) {
            for (auto& span : paragraph.spans)
                span.style.color = span.style.color.value_or(style.tapescriptSpeakerMutedColor);
        }
        paragraph.spans.push_back({ "\n" }); // an empty line between the blocks
        text.paragraphs.push_back(std::move(paragraph));
    }
    _tapescriptDisplay.setFont(fontOf(style.tapescriptFontFamily, style.tapescriptFontSize));
    _tapescriptDisplay.setLineHeight(style.tapescriptLineHeight);
    _tapescriptDisplay.setColor(showSpeakersName ? style.tapescriptSpeakerColor : style.tapescriptFontColor);
    _tapescriptDisplay.setText(std::move(text));
    _highlighted = -1;
}

// ---- What the user does

void SubtitleManager::mute(const Event& change)
{
    const auto name = change.info()["name"].toText();
    _muted.removeAll(name);
    if (!change.info()["selected"].toBool())
        _muted << name;
    // writeTapescript() sets _highlighted to -1, so the place is saved before and marked again in
    // the new text.
    const auto highlighted = _highlighted;
    writeTapescript();
    highlight(highlighted);
}

void SubtitleManager::playFrom(const Event& tap)
{
    const auto entry = tap.info().toText().toInt();
    const auto start = _entries.at(std::size_t(entry)).line.start;
    const auto end = _player.media().duration(); // 0: the medium doesn't tell it before it plays
    // A start of 12 is refused if the duration is 10, but accepted if it is 0, that is, still
    // unknown.
    if (!(start >= 0 && (start < end || end == 0)))
        return;
    // Set before the seek, so that a check that follows it already prefers the tapped entry.
    _tapped = entry;
    _checksForTapped = ChecksForTapped;
    _player.media().seek(start);
    _player.play();
}

// ---- The clock

void SubtitleManager::checkTime(double time)
{
    const auto entry = entryAt(time);
    const auto* spoken = entry < 0 ? nullptr : &_entries[std::size_t(entry)];
    _captionsDisplay.setText(spoken ? RichText::plain(spoken->line.text) : RichText());
    // Silence needs all three: a current line, a shown tapescript and a muted speaker. Otherwise
    // the volume returns to 1, also between lines.
    _player.setTapescriptVolume(spoken && _isTapescriptShown && _muted.contains(spoken->speaker) ? 0 : 1);
    highlight(entry);
}

// Where several speak at once, the first one counts.
int SubtitleManager::entryAt(double time)
{
    // Starting from 10, ten checks count down to 0 and keep the tap; the eleventh reaches -1 and
    // drops it.
    if (_tapped >= 0 && --_checksForTapped < 0)
        _tapped = -1;
    for (int i = 0; i < int(_entries.size()); ++i) {
        const auto& entry = _entries[std::size_t(i)];
        // While a tap is pending, other lines are passed over, even those at this time. The first
        // hit ends that, and later checks take the first match again.
        if (!entry.isTitle && entry.line.isAt(time) && (_tapped < 0 || _tapped == i)) {
            _tapped = -1;
            return i;
        }
    }
    return -1;
}

void SubtitleManager::highlight(int entry)
{
    // The new place is stored before the comparison, so link looks are touched only when the entry
    // changes.
    if (const auto before = std::exchange(_highlighted, entry); before != entry) {
        if (before >= 0)
            _tapescriptDisplay.setLinkLook(QString::number(before), {});
        if (entry >= 0)
            _tapescriptDisplay.setLinkLook(
                QString::number(entry), { .isUnderlined = true, .color = style.tapescriptHighlightColor });
    }
    // Outside that comparison on purpose of the ticks: the current line is revealed again at each
    // check, but not while the scroller is moving.
    auto* scroller = _tapescriptDisplay.ancestor<Scroller>();
    if (entry >= 0 && scroller && !scroller->isMoving())
        scroller->reveal(_tapescriptDisplay.linkBox(QString::number(entry)));
}

} // namespace engine
