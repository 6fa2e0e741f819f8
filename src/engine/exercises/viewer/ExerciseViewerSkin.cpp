/*
 * Builds the default skin of the exercise window and registers it with the looks of its buttons.
 * The exercise fills the content, and the tools lie in the bar, under the names by which the view
 * looks for its parts. The view's state name decides whether the alert and the glossary button
 * exist. The pen and the drawing tools are kept in step by showTools.
 */
#include "engine/exercises/viewer/ExerciseViewerSkin.h"

#include "engine/exercises/viewer/ExerciseViewerView.h"
#include "engine/players/frame/WindowSkin.h"
#include "engine/players/sets/FavoriteButton.h"
#include "engine/players/sets/SetsLooks.h"
#include "runtime/components/Icon.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine {
namespace {

// In place of an exercise that is missing, or can't be read.
void buildAlert(View& alert)
{
    alert.fillParent();
    alert.make<Plate>(theme::Paper)->fillParent();
    auto message = alert.make<View>();
    message->centerInParent();
    message->setLayout(column({ .gap = theme::Gap, .across = Align::Center }));
    message->make<Icon>("exercise", 72, theme::Hairline);
    message->make<Label>("Cet exercice ne peut pas être affiché.", theme::HeadingText, theme::SecondaryText);
}

class ExerciseViewerSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        // A group is on in each of its states. In "showAlertWithGlossary" both groups are on, in
        // "normalWithGlossary" only the second, and in "normal" neither.
        stateGroup("showAlertStates", { "showAlert", "showAlertWithGlossary" });
        stateGroup("withGlossary", { "normalWithGlossary", "showAlertWithGlossary" });

        auto exercise = content().make<Exercise>();
        exercise->fillParent();
        offer("exercise", exercise);
        partIn<View>({ "showAlertStates" }, {}, buildAlert, &content());

        const auto addButton = [](Button& button) {
            button.setSkinName("ExerciseGlossaryButton");
        };
        partIn<Button>({ "withGlossary" }, "glossaryButton", addButton, &tools());
        // The pen isn't offered to the view: opening and closing the tools is the skin's own
        // matter, and the view only gets the bar.
        _pen = tools().make<ToggleButton>();
        _pen->setSkinName("ExerciseDrawingButton");
        _pen->setToolTip("Dessiner");
        offer("usersPanel", tools().make<UsersPanel>());
        offer("annotationsPanel", tools().make<AnnotationsPanel>());
        offer("favoriteButton", tools().make<players::FavoriteButton>());

        _drawingTools = part<ToolsBar>("drawingTools");
        _drawingTools->setSkinName("ToolsBarSkinDravelle");
        _drawingTools->wish({ .bottom = 80, .horizontalCenter = 0 });
        _drawingTools->setVisible(false);
        _drawingTools->listen(ToolsBar::Closed, this, [this] { showTools(false); });
        _pen->listen(pointer::Click, this, [this] { showTools(_pen->isSelected()); });
    }
    // Both ways lead here, the pen and the bar's own closing, so the pen never looks pressed while
    // the bar is hidden.
    void showTools(bool areShown)
    {
        _pen->setSelected(areShown);
        _drawingTools->setVisible(areShown);
        if (!areShown)
            _drawingTools->disableTools(); // taps answer the exercise again
    }

    std::shared_ptr<ToggleButton> _pen;
    std::shared_ptr<ToolsBar> _drawingTools;
};

} // namespace

void addExerciseViewerSkin()
{
    // Each new view calls this, but the registration runs a single time. The default ties the skin
    // to the style class that the view names in styleClasses().
    once([] {
        addSetsLooks();
        looks::add({ looks::onBar("ExerciseGlossaryButton", "glossary"),
            looks::onBar("ExerciseDrawingButton", "pen") });
        skins::add<ExerciseViewerSkin>("ExerciseViewerSkin");
        StyleSheet::shared().addDefaults({ { "ExerciseViewerView", "ExerciseViewerSkin" } });
    });
}

} // namespace engine
