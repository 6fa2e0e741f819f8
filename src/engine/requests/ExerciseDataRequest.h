#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// The exercise `resource_id`: its `title`; `source`, the address of its file, beside which all its other
// files lie; and `document`, what is written in it, or null.
class ExerciseDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "ExerciseDataRequest"; }
    void play(const Value& exercise) override
    {
        askFiles(exercise, [=, this] {
            const auto source = launchFile(exercise)["address"];
            readXml(source, [=, this](const Xml::Ptr& document) {
                finish({ { "title", exercise["title"] }, { "source", source }, { "document", document } });
            });
        });
    }
};

} // namespace engine
