#pragma once

#include "runtime/movies/Allowance.h"
#include "runtime/movies/Tags.h"
#include "runtime/movies/Typeface.h"

#include <map>
#include <unordered_map>

namespace runtime::movies {

struct FontName {
    QString family;
    bool isBold = false;
    bool isItalic = false;

    bool operator==(const FontName&) const = default;
    bool operator<(const FontName& other) const;
};

// The fonts of a movie, and those of the system for what they lack.
class FontBook {
public:
    explicit FontBook(Allowance& allowance);

    void add(Tag tag, QByteArrayView body);

    TypefacePtr font(int id); // null when there is none
    FontName nameOf(int id);

    // Those of that name, and last the nearest one of the system.
    const std::vector<TypefacePtr>& fontsOf(const FontName& name);

private:
    struct Entry {
        Tag tag;
        QByteArrayView body;
        FontName name;
        TypefacePtr font; // when it has any glyphs
        bool isOpen = false;
    };

    Entry* find(int id); // null when there is none
    void open(Entry& entry);

    Allowance& _allowance;
    std::map<int, Entry> _entries;
    std::map<FontName, std::vector<TypefacePtr>> _fonts;
};

} // namespace runtime::movies
