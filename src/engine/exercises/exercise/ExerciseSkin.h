#pragma once

#include "engine/exercises/exercise/Exercise.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Scroller.h"
#include "runtime/components/Skin.h"

namespace engine {

// What the colours of answers mean, as far as they are to be seen.
class PopupLegend : public runtime::Plate {
public:
    struct Rows {
        bool showCorrect = false;
        bool showWrong = false;
        bool showSolutions = false;
        bool showUncorrectable = false;
    };
    PopupLegend();
    void setRows(Rows rows); // without any it goes

private:
    std::shared_ptr<runtime::View> addRow(const QString& label, Feedback feedback);

    std::shared_ptr<runtime::View> _correct, _wrong, _solutions, _uncorrectable;
};

// A word on what was done, in a green frame.
class PopupMessage : public runtime::Plate {
public:
    PopupMessage();
    void tell(const QString& text); // an empty text takes it away

private:
    std::shared_ptr<runtime::Label> _label;
};

// The exercise on paper, and below it what can be done. After a check it tells how many are left, and what
// the colours mean.
class ExerciseSkin : public runtime::Skin {
private:
    void build() override;
    void stateApplied() override;
    void buildPaper();
    void buildBar();
    void buildModes();

    Exercise& exercise() const { return static_cast<Exercise&>(host()); }
    void tellAttempts();
    void tellSolutions();
    void showLegend(PopupLegend::Rows rows);
    void toggleLegend();
    void openModes(bool isOpen);
    void closeKeyPad();
    void onPress(runtime::Event& press);
    void closePopups();
    void modeChanged();

    std::shared_ptr<runtime::View> _bar;
    std::shared_ptr<runtime::Button> _reset;
    std::shared_ptr<PopupMessage> _attemptsPopup, _solutionsPopup;
    std::shared_ptr<PopupLegend> _legend;
    std::shared_ptr<runtime::ToggleButton> _keyPadButton, _legendButton, _switchModeButton;
    std::shared_ptr<runtime::View> _modeList;
    std::shared_ptr<runtime::ToggleButton> _teacherButton, _studentButton;
};

void addExerciseSkin();

} // namespace engine
