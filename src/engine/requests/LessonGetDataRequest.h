#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The lesson `id` as its editor reads it: {cmd, xmlData}, `cmd` as given. An empty document when there is no
// such lesson.
class LessonGetDataRequest : public Request {
protected:
    void start() override;

private:
    void open(const Xml::Ptr& lesson);
};

} // namespace engine
