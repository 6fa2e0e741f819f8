#pragma once

#include "runtime/movies/Allowance.h"
#include "runtime/movies/BitmapReader.h"
#include "runtime/movies/Figure.h"
#include "runtime/movies/FontBook.h"
#include "runtime/movies/Tags.h"

#include <unordered_map>

namespace runtime::movies {

// What a movie defines, by the numbers that it gives. Each thing is converted when it is first shown.
class Dictionary {
public:
    explicit Dictionary(Allowance& allowance);

    enum class Kind { None, Shape, Morph, Picture, Text, Field, Sprite, Button };
    struct Definition {
        Kind kind = Kind::None;
        Tag tag = Tag::End;
        QByteArrayView body;
    };

    void add(Tag tag, QByteArrayView body); // what is no definition is ignored

    Definition find(int id) const; // of Kind::None when there is none
    FigurePtr figure(int id, qreal ratio); // null for what has no look of its own
    BitmapPtr bitmap(int id);
    Allowance& allowance() const { return _allowance; }
    QByteArrayView buttonColors(int id) const;

private:
    FigurePtr read(int id);

    Allowance& _allowance;
    std::unordered_map<int, Definition> _definitions;
    std::unordered_map<int, FigurePtr> _figures;
    std::unordered_map<int, BitmapPtr> _bitmaps;
    FontBook _fonts;
    std::unordered_map<int, QByteArrayView> _buttonColors;
    BitmapReader _bitmapReader;
};

} // namespace runtime::movies
