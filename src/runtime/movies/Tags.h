/*
 * Names the codes of the tags. The numbers belong to the file format and must stay as they are.
 * TagReader casts whatever code it finds, so a Tag may hold a number without a name here, and a
 * switch over it needs a default.
 */
#pragma once

namespace runtime::movies {

// What a tag of a movie file holds, by the code that it bears.
enum class Tag {
    // TagReader::next returns false here, even if more bytes follow.
    End = 0,
    ShowFrame = 1,
    DefineShape = 2,
    PlaceObject = 4,
    RemoveObject = 5,
    DefineBits = 6,
    DefineButton = 7,
    JpegTables = 8,
    SetBackgroundColor = 9,
    DefineFont = 10,
    DefineText = 11,
    DefineFontInfo = 13,
    DefineBitsLossless = 20,
    DefineBitsJpeg2 = 21,
    DefineShape2 = 22,
    DefineButtonColors = 23,
    PlaceObject2 = 26,
    RemoveObject2 = 28,
    DefineShape3 = 32,
    DefineText2 = 33,
    DefineButton2 = 34,
    DefineBitsJpeg3 = 35,
    DefineBitsLossless2 = 36,
    DefineEditText = 37,
    DefineSprite = 39,
    DefineMorphShape = 46,
    DefineFont2 = 48,
    DefineFontInfo2 = 62,
    FileAttributes = 69,
    PlaceObject3 = 70,
    DefineFont3 = 75,
    DefineShape4 = 83,
    DefineMorphShape2 = 84,
    DefineBitsJpeg4 = 90,
    DefineFont4 = 91,
    PlaceObject4 = 94,
};

} // namespace runtime::movies
