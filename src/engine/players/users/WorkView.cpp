#include "engine/players/users/WorkView.h"

#include "engine/events/Ask.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

void WorkView::setData(const Value& data)
{
    leavePupil();
    WindowView::setData(data);
}

void WorkView::partAdded(const PartSlot& part)
{
    WindowView::partAdded(part);
    if (part == annotationsPanel) {
        setAnnotationsList(_sets);
    } else if (part == usersPanel) {
        usersPanel->listen(Tell::VC_USER_DATA_REQUEST, this, &WorkView::askForWork);
        setUsersList(_users);
    }
}

void WorkView::setAnnotationsList(const Value& sets)
{
    _sets = sets;
    if (annotationsPanel)
        annotationsPanel->setData(sets);
}

void WorkView::setUsersList(const Value& users)
{
    _users = users;
    _pupil.reset();
    if (!usersPanel)
        return;
    usersPanel->show(users.isObject());
    if (annotationsPanel)
        annotationsPanel->setEnabled(!users.isObject());
    usersPanel->setData(users);
}

Value WorkView::leavePupil()
{
    _pupil.reset();
    setOwner({});
    const auto pupil = usersPanel ? usersPanel->chosen() : Value();
    if (usersPanel)
        usersPanel->chooseNobody(); // a tap on him brings his work back
    return pupil;
}

// Nothing of anybody else is seen while the work of this one is on its way, or when there is none.
void WorkView::askForWork(Event& question)
{
    question.stopPropagation();
    showWork(nullptr);
    setOwner(usersPanel->chosen()["first_name"].toText());
    _pupil = std::make_shared<Owner>();
    ask(*this, Tell::VC_USER_DATA_REQUEST, question.info().deepCopy(),
        [this, pupil = std::weak_ptr(_pupil)](const Value& work) {
            if (pupil.expired())
                return;
            if (work.isUndefined())
                leavePupil(); // it didn't come
            else
                showWork(work);
        });
}

} // namespace engine
