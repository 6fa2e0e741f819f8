#pragma once

#include "runtime/values/Value.h"

namespace engine::panel {

struct Chapter {
    runtime::Value id; // of its resource
    QString title; // as it is read
    QString holder; // what it lies in; empty: the book itself
};

// The chapters of a book with their sections, all in one list.
class Chapters {
public:
    Chapters() = default;
    // Rows of links: of all sections to the book, and of some of them to others.
    Chapters(const runtime::Value& sections, const runtime::Value& nesting);

    const std::vector<Chapter>& all() const { return _all; }
    int find(const runtime::Value& id) const; // -1: isn't there
    runtime::Value withSections(int chapter) const; // the ids of it and of all that lies in it

private:
    bool liesIn(int section, int chapter) const;

    std::vector<Chapter> _all;
    std::vector<int> _holders; // of each, -1: the book
};

} // namespace engine::panel
