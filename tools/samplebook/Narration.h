#pragma once

#include "Sound.h"

#include <QString>

#include <vector>

namespace samplebook {

// A text read aloud by one or more speakers, with the time of every sentence.
class Narration {
public:
    // "# title"; then a line for each sentence, and a blank line between paragraphs. The first line of one
    // may begin with its speaker: "Pline : …".
    explicit Narration(const QString& text);

    const Sound& sound() const { return _sound; }
    QByteArray captions() const; // the XML that follows the text while it is heard

private:
    struct Sentence {
        QString text;
        double start;
        double end;
    };
    struct Paragraph {
        QString speaker;
        std::vector<Sentence> sentences;
    };

    void read(const QString& line);

    QString _title;
    std::vector<Paragraph> _paragraphs;
    QStringList _speakers; // each has a voice of its own
    bool _isOpen = false; // the last paragraph
    Sound _sound;
};

} // namespace samplebook
