#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Stores the lesson `courseId`: its `title`, and the order of its slides as the editor's document `data` has
// them. Without an id it adds a lesson for `target`, the resource of the book.
//
// {cmd, courseId}, `cmd` as given; null: it isn't stored.
class LessonSetDataRequest : public Request {
protected:
    void start() override;

private:
    void add();
    void orderSlides(Next next);
    void finishStored(const Value& lesson);
};

} // namespace engine
