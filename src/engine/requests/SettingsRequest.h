#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Reads a settings file of the book, a document; null when there is none or it can't be read.
class SettingsRequest : public Request {
protected:
    explicit SettingsRequest(const char* type)
        : _type(type)
    {
    }
    void start() override;

private:
    const char* _type;
};

} // namespace engine
