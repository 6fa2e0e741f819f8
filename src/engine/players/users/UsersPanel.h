#pragma once

#include "runtime/components/List.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/popups/Callout.h"

namespace engine {

// Lets a teacher choose a pupil, in a class or outside, whose work is to be shown. Asks for it by
// VC_USER_DATA_REQUEST { user_id, resource_code }.
class UsersPanel : public runtime::ToggleButton {
public:
    UsersPanel();

    // { classrooms: [{ id, name, users }], students: [{ id, first_name }], resource_code }. preselectedClass
    // and preselectedUser are taken out once they were applied.
    const runtime::Value& data() const { return _users; }
    void setData(const runtime::Value& users);
    void choosePupil(const runtime::Value& pupil); // as a tap on his name does
    void chooseNobody();
    const runtime::Value& chosen() const { return _chosen; } // { id, first_name }, or nothing

private:
    void showClasses();
    void openClass(const runtime::Value& chosen);
    void showRows(const runtime::Value& rows, const QString& title);
    void choose(const runtime::PointerEvent& click);
    runtime::Value takePreselected(const char* key, const runtime::Value& rows);
    void markChosen();

    runtime::Value _users;
    runtime::Value _rows; // that are shown
    runtime::Value _chosen;

    std::shared_ptr<runtime::Callout> _dropDown = std::make_shared<runtime::Callout>();
    std::shared_ptr<runtime::Button> _back;
    std::shared_ptr<runtime::Label> _title;
    std::shared_ptr<runtime::List> _list;
};

} // namespace engine
