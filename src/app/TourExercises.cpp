#include "app/TourSteps.h"

namespace app {
namespace {

const QString SortingWords = "Au bon étage";

void openExercise(Tour& tour, const QString& title, const QString& leaf)
{
    for (int waits = 1; !tour.sees(title); ++waits) {
        if (waits % 5 == 0)
            tour.press(leaf);
        tour.rest(Tour::Seconds(0.5));
    }
    tour.press(title);
    tour.see("checkButton");
}

void chooseFromLists(Tour& tour)
{
    openExercise(tour, "Je lis un sismogramme", "prevPage");
    tour.press("lire_heure");
    tour.press("checkButton");
    showBothWays(tour, "exercice");
    tour.press("closeButton");
}

void sortWords(Tour& tour)
{
    openExercise(tour, SortingWords, "nextPage");
    tour.picture("exercice-glisser");
    const auto shallow = tour.see("colonne_1").stageBox(), deep = tour.see("colonne_2").stageBox();
    const auto drag = [&](const char* word, const QRectF& column) {
        tour.drag(tour.see(word).stageBox().center(), column.center());
        tour.rest(Tour::Seconds(0.1));
    };
    drag("drag_01", deep);
    for (const auto* word : { "drag_02", "drag_03", "drag_04" })
        drag(word, shallow);
    tour.press("checkButton");
    showBothWays(tour, "exercice-glisser-verifie");
    tour.press("closeButton");

    openExercise(tour, SortingWords, "nextPage");
    tour.picture("exercice-glisser-retrouve");
    tour.press("closeButton");
}

// They look like all others, whichever format the publisher has written them in.
void answerOlderOnes(Tour& tour)
{
    openExercise(tour, "La répartition des séismes", "prevPage");
    for (const auto* option : { "TF_1_1", "TF_2_2", "TF_3_1", "TF_4_1" })
        tour.press(option);
    tour.press("checkButton");
    tour.picture("exercice-ancien-tableau");
    tour.press("closeButton");

    openExercise(tour, "Je calcule", "prevPage");
    const std::pair<const char*, const char*> answers[]
        = { { "fill_1", "3000" }, { "fill_2", "500" }, { "fill_3", "8" }, { "fill_4", "30" } };
    for (const auto& [gap, text] : answers)
        tour.type(gap, text);
    tour.press("checkButton");
    showBothWays(tour, "exercice-ancien-calcul");
    tour.press("closeButton");
}

} // namespace

void doExercises(Tour& tour)
{
    chooseFromLists(tour);
    answerOlderOnes(tour);
    sortWords(tour);
}

void lookAtAClass(Tour& tour)
{
    openExercise(tour, SortingWords, "nextPage");
    tour.press("reportButton");
    tour.see("report_drag_01");
    showBothWays(tour, "exercice-classe");
    tour.press("report");
    tour.picture("exercice-eleves");
    tour.press("Adam Benali");
    tour.waitFor("the pupil's answers", [&] { return !tour.sees("report"); });
    tour.picture("exercice-eleve");
    tour.press("closeButton");
}

} // namespace app
