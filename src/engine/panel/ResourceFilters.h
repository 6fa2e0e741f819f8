#pragma once

#include "engine/panel/Chapters.h"

namespace engine::panel {

// What the panel offers to look for, and what of it the user has chosen.
struct ResourceFilters {
    enum Origin { Nowhere = -1, Book, Own };
    static const QStringList& origins(); // how the book and the user's own are called

    runtime::Value book; // the id of its resource
    Chapters chapters;
    std::vector<runtime::Value> types; // of learning

    int origin = Book;
    int chapter = -1; // none
    std::vector<int> chosenTypes{}; // none: all
    QString text{};
    bool areFavorites = false; // in place of an origin

    runtime::Value arguments() const; // for the search
    QString summary() const; // of the arguments; empty when there are none
};

} // namespace engine::panel
