#pragma once

#include <QColor>
#include <QString>

#include <optional>
#include <vector>

namespace engine {

// How the texts of a medium are written, unless its file says otherwise.
struct CaptionStyle {
    double captionsFontSize = 24; // the line that shows what is being said
    QColor captionsFontColor = Qt::black;
    QString captionsFontFamily = DefaultFont;
    double tapescriptFontSize = 14; // all that is said
    double tapescriptLineHeight = 0; // 0: as the font has it
    QColor tapescriptFontColor = Qt::black; // without the names of the speakers
    QString tapescriptFontFamily = DefaultFont;
    QColor tapescriptHighlightColor = 0xEB1767; // what is being said
    QColor tapescriptSpeakerColor = Qt::black;
    QColor tapescriptSpeakerMutedColor = 0xAAAAAA;
    double titleFontSize = 24;
    QColor titleFontColor = 0xCC0000;
    QString titleFontFamily = DefaultFont;

    static inline const QString DefaultFont = "defaultFont"; // the application's own
};

// What is said in a medium, and when: a caption file.
struct Captions {
    struct Line {
        double start = 0; // seconds; one that is no number never comes
        double end = 0;
        QString text; // may hold markup

        bool isAt(double time) const { return start < time && time < end; }
    };
    struct Block {
        QString speaker; // may be empty
        std::vector<Line> lines;
    };

    std::optional<Line> title;
    bool isTitleTimed = false;
    std::vector<Block> blocks;

    // None for a text that isn't well formed. What the file says of the style goes into the style.
    static std::optional<Captions> read(const QByteArray& xml, CaptionStyle& style);
    // "1:02:03.5" with hours, "02:03" without.
    static double convertTimeFormatToSeconds(const QString& time);
};

} // namespace engine
