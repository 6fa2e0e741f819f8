/*
 * Does the exercises of the table one by one: finds the page, answers, checks, takes pictures,
 * closes, and opens the exercise again to show what was kept. The answering functions only touch
 * what is inside an open exercise, while doExercises does the opening, checking and closing. The
 * table's order matters, because each entry names the button that leads on from the page of the
 * one before.
 */
#include "app/TourSteps.h"

namespace app {
namespace {

// Shared with lookAtAClass. It must stand above Exercises, which copies it when the program
// starts.
const QString SortingWords = "Au bon étage";

void openExercise(Tour& tour, const QString& title, const QString& leaf)
{
    // Turns a leaf only in every fifth round, to give a page time to show its exercises: the first
    // after 2 seconds, later ones 2.5 seconds apart. The loop sets no limit of its own and ends
    // when the title is seen or a press throws.
    for (int waits = 1; !tour.sees(title); ++waits) {
        if (waits % 5 == 0)
            tour.press(leaf);
        tour.rest(Tour::Seconds(0.5));
    }
    tour.press(title);
    tour.see("checkButton");
}

void type(Tour& tour, const std::vector<std::pair<const char*, QString>>& answers)
{
    for (const auto& [gap, text] : answers)
        tour.type(gap, text);
}

void completeDrawing(Tour& tour)
{
    type(tour, { { "faille", "la faille" }, { "foyer", "magma" }, { "ondes", "Ondes sismiques" } });
    // This gap is filled in two ways: the keypad gives the é and typing adds the rest, which makes
    // épicentre.
    tour.press("epicentre");
    tour.press("keyPadButton");
    tour.press("é");
    tour.type("picentre");
    tour.picture("exercice-clavier");
}

void completeText(Tour& tour)
{
    type(tour,
        { { "fill_1", "magma" }, { "fill_2", "chambre" }, { "fill_3", "bouche" }, { "fill_6", "gaz" },
            { "fill_libre", "Le magma est visqueux : les gaz restent prisonniers, et la pression monte." } });
}

void chooseFromLists(Tour& tour)
{
    tour.press("lire_heure");
    for (const auto& [gap, option] : { std::pair("tend_1", "tend_1_a"), { "tend_2", "tend_2_c" } }) {
        tour.press(gap);
        // The options come up after the press, so this makes sure that the picture shows them.
        tour.see(option);
        tour.picture("exercice-choix");
        tour.press(option);
    }
}

void tick(Tour& tour)
{
    for (const auto* option : { "q1_faux", "q2_vrai", "q3_faux" })
        tour.press(option);
}

void sortWords(Tour& tour)
{
    // Measured once before the first drag, so every word is dropped at the same places even if a
    // column changes as it fills.
    const auto shallow = tour.see("colonne_1").stageBox(), deep = tour.see("colonne_2").stageBox();
    const auto drag = [&](const char* word, const QRectF& column) {
        tour.drag(tour.see(word).stageBox().center(), column.center());
        // A drag returns right after the release; the drop must be handled before the next word is
        // located.
        tour.rest(Tour::Seconds(0.1));
    };
    drag("drag_01", deep);
    for (const auto* word : { "drag_02", "drag_03", "drag_04" })
        drag(word, shallow);
}

// Goes from middle to middle, so both views must be in sight at once.
void drag(Tour& tour, const char* item, const char* other)
{
    tour.drag(tour.see(item).stageBox().center(), tour.see(other).stageBox().center());
}

void linkWords(Tour& tour)
{
    const std::pair<const char*, const char*> links[]
        = { { "foyer", "depart" }, { "epicentre", "energie" }, { "cassure", "faille" } };
    for (const auto& [word, meaning] : links)
        drag(tour, word, meaning);
}

void putInOrder(Tour& tour)
{
    drag(tour, "deformation", "ondes_s");
    tour.rest(Tour::Seconds(0.1)); // the others move up or down
    // Looks up both places again, since the first move has shifted them.
    drag(tour, "rupture", "ondes_s");
}

void markWords(Tour& tour)
{
    // A drag takes neighbouring words together, a press a single one.
    drag(tour, "marker_008", "marker_009");
    tour.press("marker_019");
    tour.press("mouvement");
    drag(tour, "marker_047", "marker_050"); // a word too many
    tour.press("marker_059");
}

void fillTable(Tour& tour)
{
    for (const auto* option : { "TF_1_1", "TF_2_2", "TF_3_1", "TF_4_1" })
        tour.press(option);
}

void calculate(Tour& tour)
{
    type(tour, { { "fill_1", "3000" }, { "fill_2", "500" }, { "fill_3", "8" }, { "fill_4", "30" } });
}

void watchAndListen(Tour& tour)
{
    for (const auto* option : { "t1_vrai", "t2_faux", "t3_vrai", "t4_vrai" })
        tour.press(option);
    // The film's view must be there before it is started; the rest below lets it play a little
    // before the answers are checked.
    tour.see("videoDisplay");
    tour.press("playPauseButton"); // of the film
    tour.rest(Tour::Seconds(2));
}

// Of each kind one, in the order of a road through the book.
const struct {
    QString title;
    const char* leaf; // leads to its page
    QString picture;
    // Called with the exercise open, and must leave it open with checkButton within reach.
    void (*answer)(Tour&);
} Exercises[] = {
    { "Je lis un sismogramme", "prevPage", "exercice-liste", chooseFromLists },
    { "Je complète un schéma", "prevPage", "exercice-schema", completeDrawing },
    { "La répartition des séismes", "prevPage", "exercice-ancien-tableau", fillTable },
    { "Chaque mot à sa place", "prevPage", "exercice-relier", linkWords },
    { "Dans le bon ordre", "prevPage", "exercice-ordonner", putInOrder },
    { "Je calcule", "prevPage", "exercice-ancien-calcul", calculate },
    { "Les mots justes", "prevPage", "exercice-texte", completeText },
    { "Vrai ou faux ?", "prevPage", "exercice-cases", tick },
    { "J’écoute et je regarde", "nextPage", "exercice-film", watchAndListen },
    { "Les mots de la mer", "nextPage", "exercice-marquer", markWords },
    { SortingWords, "nextPage", "exercice-glisser", sortWords },
};

} // namespace

void doExercises(Tour& tour)
{
    for (const auto& exercise : Exercises) {
        openExercise(tour, exercise.title, exercise.leaf);
        exercise.answer(tour);
        tour.press("checkButton");
        showBothWays(tour, exercise.picture);
        tour.press("closeButton");

        // The title is normally still in sight, as closing leads back to the same page. The
        // answers aren't given again, so this picture shows what was restored.
        openExercise(tour, exercise.title, exercise.leaf);
        showBothWays(tour, exercise.picture + "-retrouve");
        tour.press("closeButton");
    }
}

void lookAtAClass(Tour& tour)
{
    // The last exercise of the table, so after doExercises its page is already open; from an
    // earlier page nextPage leads there.
    openExercise(tour, SortingWords, "nextPage");
    tour.press("reportButton");
    tour.see("report_drag_01");
    showBothWays(tour, "exercice-classe");
    tour.press("report");
    tour.picture("exercice-eleves");
    tour.press("Adam Benali");
    // The pupil's answers take the place of the report, so its disappearance is the sign that they
    // are shown.
    tour.waitFor("the pupil's answers", [&] { return !tour.sees("report"); });
    tour.picture("exercice-eleve");
    tour.press("closeButton");
}

} // namespace app
