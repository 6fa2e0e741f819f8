/*
 * Gives names to the numbers that rows keep in resource_type_id, so that code can compare and set
 * them by name. The numbers are stored data and have gaps, at 4 and 10 for example: renumbering
 * them to close the gaps would give rows already written another meaning.
 */
#pragma once

// The kinds of resources, by their ids in the table resource_types.
namespace books::resourceType {

constexpr int Untyped = 0;
constexpr int Audio = 1;
constexpr int Video = 2;
constexpr int Image = 3;
constexpr int Exercise = 5;
constexpr int InternalLink = 6;
constexpr int WebLink = 7;
constexpr int External = 8;
constexpr int Lesson = 9;
constexpr int ConceptMap = 11;
constexpr int Book = 12;
constexpr int BookStructure = 13;
constexpr int Page = 14;
constexpr int Settings = 15;
constexpr int ExerciseUserData = 16;
constexpr int GraphicAnnotation = 17;
constexpr int TextAnnotation = 18;
constexpr int Collection = 20;
constexpr int Folder = 22;
constexpr int Browser = 23;
constexpr int Karaoke = 25;
constexpr int Crop = 26;
constexpr int DownloadPart = 27;
constexpr int Glossary = 29;
constexpr int Favorites = 30;
constexpr int ReadyToUse = 31;
constexpr int Slide = 32;
constexpr int Ina = 40;

} // namespace books::resourceType
