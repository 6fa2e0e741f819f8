#pragma once

#include "runtime/movies/Bitmap.h"
#include "runtime/movies/Figure.h"
#include "runtime/movies/Font.h"
#include "runtime/movies/Tags.h"

#include <unordered_map>

namespace runtime::movies {

// What a movie defines, by the numbers that it gives. Each thing is converted when it is first shown.
class Dictionary {
public:
    struct Definition {
        Tag tag = Tag::End;
        QByteArrayView body;
    };

    void add(Tag tag, QByteArrayView body); // what is no definition is ignored

    Definition find(int id) const; // Tag::End when there is none
    FigurePtr figure(int id, qreal ratio); // null for what has no look of its own
    BitmapPtr bitmap(int id);
    Font* font(int id);
    QByteArrayView buttonColors(int id) const;

private:
    FigurePtr read(const Definition& definition);

    std::unordered_map<int, Definition> _definitions;
    std::unordered_map<int, FigurePtr> _figures;
    std::unordered_map<int, BitmapPtr> _bitmaps;
    std::unordered_map<int, Font> _fonts;
    std::unordered_map<int, QByteArrayView> _buttonColors;
    QByteArrayView _jpegTables;
};

} // namespace runtime::movies
