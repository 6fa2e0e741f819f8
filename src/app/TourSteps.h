#pragma once

#include "app/Tour.h"

namespace app {

inline constexpr QSizeF Portrait{ 768, 1024 };
inline constexpr QSizeF Landscape{ 1024, 768 };

void showBothWays(Tour& tour, const QString& picture); // lying and upright

// The main road of the application, from the first login to an open book and back.
void walk(Tour& tour);
void readPages(Tour& tour); // of the open book
void addOwnMaterial(Tour& tour); // to it
void makeAMap(Tour& tour); // with what was added
void makeALesson(Tour& tour); // with what was put aside
void findTheLesson(Tour& tour); // after the book was closed
void searchResources(Tour& tour); // of the book, and what was added
void lookAtFigures(Tour& tour); // alone and side by side
void readTheAnnexes(Tour& tour); // the last pages
void playMedia(Tour& tour); // on the first lesson of the book
void openWindows(Tour& tour); // on the first lesson of the book
void drawOnPages(Tour& tour);
void doExercises(Tour& tour); // on the pages before
void lookAtAClass(Tour& tour); // as its teacher, in an exercise
void handAnExerciseIn(Tour& tour); // that the virtual class has
void giveAnExercise(Tour& tour); // to the virtual class, as its teacher
void lookAtWhatIsHandedIn(Tour& tour); // there
void lookAtButtons(Tour& tour); // each in all its states, for whoever changes a look

} // namespace app
