#pragma once

#include "runtime/values/Value.h"

#include <optional>

namespace engine {

// The pages of a book in reading order, and how they are shown: one at a time, two side by side, or, where a
// page is a printed spread and the device is held upright, one half after the other. Knows what is shown now
// and what comes before and after it.
class BookPages {
public:
    inline static const QString Single = "single";
    inline static const QString Double = "double";

    struct Place {
        int order = 0; // of the page
        QString half; // "left" or "right"; empty: the whole page
    };
    using Step = std::optional<Place>; // none: there is no such page

    void setRows(const runtime::Value& rows) { _rows = rows; }
    const runtime::Value& rows() const { return _rows; }
    void setBookDisplay(const QString& display, bool hasHalfPages);
    void setUserDisplay(const QString& display) { _userDisplay = display; }
    const QString& bookDisplay() const { return _bookDisplay; }
    const QString& userDisplay() const { return _userDisplay; }
    bool isSpread() const { return _bookDisplay == Double && _userDisplay == Double; }
    bool isHalf() const { return _hasHalfPages && _bookDisplay == Single && _userDisplay == Single; }

    const Place& shown() const { return _shown; }
    void setShown(const Place& place) { _shown = place; }

    Step first() const;
    Step next() const;
    Step previous() const;
    Step again() const; // after the device was turned: from the left half on
    Step withResource(const runtime::Value& id, const QString& half = {}) const; // the left one, unless said
    Step named(const QString& label) const; // the title of a page, or of one side of a printed spread

    // What PageDataRequest takes for a place, and the half that is shown of it.
    runtime::Value request(const Place& place) const;
    // The pages in view, [{ id, right }], from the left.
    runtime::Value inView() const;
    // On which page the drawings over a page are kept: those of a spread on its left one.
    runtime::Value drawingTarget() const;
    runtime::Value titleOf(const runtime::Value& id) const; // undefined: not a page of this book

private:
    struct Sides {
        runtime::Value left;
        runtime::Value right;
    };

    Step at(int order, const QString& half) const;
    qsizetype indexOf(const char* key, const runtime::Value& value) const;
    runtime::Value row(qsizetype index) const;
    Sides spreadOf(qsizetype index) const;

    runtime::Value _rows;
    QString _bookDisplay = Double;
    QString _userDisplay = Double;
    bool _hasHalfPages = false;
    Place _shown;
};

} // namespace engine
