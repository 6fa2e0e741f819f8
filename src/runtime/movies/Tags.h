#pragma once

namespace runtime::movies {

// What a tag of a movie file holds, by the code that it bears.
enum class Tag {
    End = 0,
    ShowFrame = 1,
    SetBackgroundColor = 9,
    DefineBitsJpeg2 = 21,
    DefineText2 = 33,
    DefineBitsLossless2 = 36,
    PlaceObject2 = 26,
    FileAttributes = 69,
    DefineFont3 = 75,
    DefineShape4 = 83,
};

} // namespace runtime::movies
