#pragma once

#include "runtime/views/View.h"

namespace engine {

// The root of the reading engine. Its questions climb from here to the reader host, which gives it the room,
// opens the book and disposes it. Until the book's pages can be shown it says so, and leads back.
class tabroApplication : public runtime::View {
public:
    tabroApplication();

    void setConfigData(const runtime::Value& config); // sessionObject { user_id }
    void openBookReader();
    void playResource(const runtime::Value& resource);
    void dispose(); // sends "DISPOSE_COMPLETE" when it is done, at once or later
};

} // namespace engine
