#pragma once

#include "engine/exercises/format/ExerciseContent.h"

namespace engine {

// Cuts the paragraphs of a text to be marked into words, blanks and line breaks. Saved answers know them by
// their ids, so these are counted as ever: over all paragraphs, and also what isn't shown.
class MarkerText {
public:
    explicit MarkerText(MarkerContent& content)
        : _content(content)
    {
    }
    // Each of its words is like the model.
    void addParagraph(const QString& text, const MarkerObject& model);

private:
    void addSolution(const QString& type, const QString& text);
    void addPlain(const QString& text);
    void add(MarkerObject::Token token, const QString& text, const QString& id);
    void countBlank(bool isShown, const QString& text = " "); // empty: saved answers know it, nobody sees it

    MarkerContent& _content;
    MarkerObject _model;
    bool _goesOn = false; // what is added next belongs to the run of words before it
    int _words = 0;
    int _solutions = 0;
    int _blanks = 0;
    int _lineBreaks = 0;
};

} // namespace engine
