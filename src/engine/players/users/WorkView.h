#pragma once

#include "engine/players/frame/WindowView.h"
#include "engine/players/sets/AnnotationsPanel.h"
#include "engine/players/users/UsersPanel.h"

namespace engine {

// A window in which users work, in each of their annotation sets by itself, and in which a teacher sees the
// work of pupils.
class WorkView : public WindowView {
public:
    runtime::SkinPart<AnnotationsPanel> annotationsPanel{ *this, "annotationsPanel" };
    runtime::SkinPart<UsersPanel> usersPanel{ *this, "usersPanel" };

    void setData(const runtime::Value& data) override;
    void setAnnotationsList(const runtime::Value& sets) override;
    void setUsersList(const runtime::Value& users); // whose work a teacher looks at; null: the own
    void dispose() override { _pupil.reset(); }

protected:
    virtual void showWork(const runtime::Value& work) = 0; // { userData, annotations }; null: none
    // Something else is shown than the work of the pupil who was chosen, whom it answers.
    runtime::Value leavePupil();
    void partAdded(const runtime::PartSlot& part) override;

private:
    void askForWork(runtime::Event& question);

    runtime::Value _sets, _users;
    std::shared_ptr<runtime::Owner> _pupil; // the one whose work is shown or asked for
};

} // namespace engine
