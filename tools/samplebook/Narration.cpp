/*
 * Turns a text into one continuous sound and the times of its sentences in it. The constructor
 * hands the trimmed lines one by one to read(), which adds speech and pauses to the sound and
 * takes its length before and after a sentence as that sentence's start and end. captions() then
 * writes title, speakers and times as XML, without changing anything.
 */
#include "Narration.h"

#include "BookText.h"

#include "runtime/values/Xml.h"

#include <QRegularExpression>

using runtime::XmlNode;

namespace samplebook {
namespace {
constexpr double BetweenSentences = 0.35; // seconds
// Added to the pause after the last sentence, so paragraphs lie 0.35 + 0.5 = 0.85 seconds apart.
constexpr double BetweenParagraphs = 0.5; // more

QString timeText(double seconds)
{
    return QString::number(seconds, 'f', 2);
}
} // namespace

Narration::Narration(const QString& text)
{
    _sound.append(Sound::silence(BetweenParagraphs));
    for (const auto& line : text.split('\n'))
        read(withFixedSpaces(line.trimmed()));
}

void Narration::read(const QString& line)
{
    static const QRegularExpression form(
        "^(?:(\\p{Lu}[\\p{L} ]*?)\\s?: )?(.*)$", QRegularExpression::UseUnicodePropertiesOption);
    if (line.startsWith("# ")) {
        _title = line.mid(2);
        return;
    }
    if (line.isEmpty()) {
        _isOpen = false;
        return;
    }

    auto sentence = line;
    if (!_isOpen) {
        const auto parts = form.match(line);
        auto speaker = parts.captured(1);
        sentence = parts.captured(2);
        // A paragraph that names nobody goes on with the speaker before it. At the start of the
        // text the name stays empty, and that empty name takes a place in _speakers like another.
        if (speaker.isEmpty() && !_paragraphs.empty())
            speaker = _paragraphs.back().speaker;
        if (!_speakers.contains(speaker))
            _speakers.append(speaker);
        _paragraphs.push_back({ .speaker = speaker });
        _sound.append(Sound::silence(BetweenParagraphs));
        _isOpen = true;
    }
    auto& paragraph = _paragraphs.back();
    const double start = _sound.seconds();
    // The voice is the speaker's place in order of first appearance.
    _sound.append(Sound::speech(sentence, int(_speakers.indexOf(paragraph.speaker))));
    paragraph.sentences.push_back({ sentence, start, _sound.seconds() });
    _sound.append(Sound::silence(BetweenSentences));
}

QByteArray Narration::captions() const
{
    const auto root = XmlNode::element("captions");
    if (!_title.isEmpty())
        root->append(XmlNode::element("title"))->append(XmlNode::element("text", _title));
    for (const auto& paragraph : _paragraphs) {
        const auto block = root->append(XmlNode::element("block"));
        if (!paragraph.speaker.isEmpty())
            block->append(XmlNode::element("speaker", paragraph.speaker));
        for (const auto& sentence : paragraph.sentences) {
            const auto span = block->append(XmlNode::element("span"));
            span->append(XmlNode::element("start", timeText(sentence.start)));
            span->append(XmlNode::element("end", timeText(sentence.end)));
            span->append(XmlNode::element("text", sentence.text));
        }
    }
    return root->writeDocument().toUtf8();
}

} // namespace samplebook
