#pragma once

#include <QtGlobal>

namespace books {

// The kinds of resources that an import writes, with their ids in the table resource_types.
enum ResourceType : qint64 {
    Untyped = 0,
    Audio = 1,
    Video = 2,
    Image = 3,
    Exercise = 5,
    WebLink = 7,
    External = 8,
    Book = 12,
    BookStructure = 13,
    Page = 14,
    Settings = 15,
    Browser = 23,
    Karaoke = 25,
    Crop = 26,
    Ina = 40,
};

} // namespace books
