#pragma once

namespace runtime::pictogram {

// A sign as it is drawn with a pen of 2 units on a grid of 24. Each letter is followed by its numbers:
//     M x y  start here            L x y  line         H x, V y  line across, line down
//     C x1 y1 x2 y2 x y  curve     Q x1 y1 x y  curve  Z  close
//     O x y r  circle              R x y width height r  box with round corners
//     A x y r start sweep  arc about a middle, in degrees, clockwise from the right
//     F  what follows is filled    S  what follows is stroked again
struct Drawing {
    const char* name;
    const char* strokes;
};

extern const Drawing drawings[];
extern const int drawingCount;

} // namespace runtime::pictogram
