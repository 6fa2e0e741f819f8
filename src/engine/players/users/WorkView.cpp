#include "engine/players/users/WorkView.h"

#include "engine/events/Ask.h"

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

void WorkView::setData(const Value& data)
{
    _pupil.reset();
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

// Nothing of anybody else is seen while the work of this one is on its way, or when there is none.
void WorkView::askForWork(Event& question)
{
    question.stopPropagation();
    showWork(nullptr);
    _pupil = std::make_shared<Owner>();
    ask(*this, Tell::VC_USER_DATA_REQUEST, question.info().deepCopy(),
        [this, pupil = std::weak_ptr(_pupil)](const Value& work) {
            if (pupil.expired())
                return;
            if (work.isUndefined())
                usersPanel->chooseNobody(); // it didn't come: a tap on the same pupil asks again
            else
                showWork(work);
        });
}

} // namespace engine
