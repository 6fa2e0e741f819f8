#pragma once

#include "engine/exercises/activity/PlacedText.h"
#include "engine/exercises/exercise/Activities.h"
#include "engine/exercises/format/ExerciseContent.h"
#include "engine/exercises/widgets/KeyPad.h"
#include "engine/exercises/widgets/TovPopupManager.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/views/DoubleTap.h"

namespace engine {

// Shows an exercise and runs it: the user answers, checks as often as the settings allow, and sees the
// solutions and his own answers in turn. It is used for one exercise after the other.
class Exercise : public runtime::Component {
public:
    static inline const runtime::EventType TeacherModeActiveChange = "teacherModeActiveChange";
    static inline const runtime::EventType AnswersCleared = "answersCleared"; // by the user

    // Above each other, in one scroller.
    runtime::SkinPart<runtime::View> backgroundMediaContainer{ *this, "backgroundMediaContainer",
        runtime::Need::Required };
    runtime::SkinPart<runtime::View> htmlContainer{ *this, "htmlContainer", runtime::Need::Required };
    runtime::SkinPart<runtime::View> activitiesContainer{ *this, "activitiesContainer",
        runtime::Need::Required };
    runtime::SkinPart<runtime::View> toolsContainer{ *this, "toolsContainer", runtime::Need::Required };
    runtime::SkinPart<runtime::View> audioContainer{ *this, "audioContainer", runtime::Need::Required };
    runtime::SkinPart<runtime::View> popupContainer{ *this, "popupContainer", runtime::Need::Required };

    runtime::SkinPart<runtime::Button> checkButton{ *this, "checkButton", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> solutionsButton{ *this, "solutionsButton", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> answersButton{ *this, "answersButton", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> resetButton{ *this, "resetButton", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> reportButton{ *this, "reportButton", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> switchModeButton{ *this, "switchModeButton",
        runtime::Need::Required };

    runtime::SkinPart<KeyPad> keyPad{ *this, "keyPad" };

    Exercise();
    QStringList styleClasses() const override { return { "Exercise" }; }

    void setContent(ExerciseContent content); // in place of the one before
    void addActivity(std::shared_ptr<IActivity> activity);
    void dispose();

    // The answers as JSON text, or null while there are none of the user's own to be seen. They are given
    // back as text or as values; null: as if nobody had answered.
    runtime::Value data() const;
    // A check alone is one only where all lies right from the start: blank gaps would take the place of what
    // was made on another tablet.
    bool isAnswered() const
    {
        return _activities.anyOwn(&IActivity::isAnswered)
            || (_attempts > 0 && !_activities.anyOwn(&IActivity::isBlank));
    }
    void finishInput() { _activities.finishInput(); } // what is still being composed counts
    void setData(const runtime::Value& saved);

    void setTeacherModeEnabled(bool isEnabled); // the user is a teacher, and may see what pupils see
    bool teacherModeActive() const { return _teacherModeActive; }
    void setTeacherModeActive(bool isActive); // clears the answers

    const ExerciseSettings& currentSettings() const { return _settings; }
    int attempts() const { return _attempts; } // how often the answers were checked
    bool checkClicked() const { return _checkClicked; } // since they were reset or given
    const Activities& activities() const { return _activities; }

    // How the class did, as JSON text. False: it tells nothing of this exercise, and the own answers come
    // back.
    bool setReportData(const runtime::Value& report);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;
    void layOut(QSizeF size) override;

private:
    enum class Showing { Work, Solutions, Answers, Others };

    void addText(const std::shared_ptr<PlacedText>& text, runtime::View& container, double most);
    void placeItems(const PlacedText& text);
    void addMedia(const runtime::Value& info, const QString& mode);
    void check();
    void showSolutions();
    void showAnswers();
    void toggleReport();
    void leaveReport();
    void typeSign();
    void onFocusChanging(runtime::Event& event);
    void showSolutionPopup(bool isShown);
    void countCheck(bool isClicked);
    bool isLimitReached() const { return _settings.attempts > 0 && _attempts >= _settings.attempts; }

    Activities _activities;
    struct Text {
        std::shared_ptr<PlacedText> view;
        double mostWidth;
    };
    std::vector<Text> _texts;
    std::vector<std::unique_ptr<TovPopupManager>> _popups;
    QString _specialChars; // on the keypad

    RoleSettings _roles;
    ExerciseSettings _settings; // of the role that is active
    bool _teacherModeEnabled = false;
    bool _teacherModeActive = false;

    Showing _showing = Showing::Work;
    runtime::Value _own; // the answers as they were before the solutions, which leave marks on them
    int _attempts = 0;
    bool _checkClicked = false;
    runtime::OnceForTwoTaps _checkTaps;
    bool _showsReport = false;
};

} // namespace engine
