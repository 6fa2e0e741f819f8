#pragma once

#include "engine/core/tabroApplication.h"

namespace reader {

// Holds the reading engine while a book is open. The engine's questions reach the host here.
class BookReaderManager : public runtime::View {
public:
    inline static const runtime::EventType COMPLETE = "complete"; // the engine has its data and may begin

    BookReaderManager();

    void setConfigData(runtime::Value config) { _config = std::move(config); }
    const std::shared_ptr<engine::tabroApplication>& component() const { return _component; }
    void openBookReader();
    void dispose(); // the engine answers with "DISPOSE_COMPLETE", at once or later

private:
    void onCreated();

    runtime::Value _config;
    std::shared_ptr<engine::tabroApplication> _component;
};

} // namespace reader
