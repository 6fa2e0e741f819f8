/*
 * Builds the engine's component, hands it the configuration once it is created, and then announces
 * COMPLETE. The configuration has to be set before that, as it is moved out on delivery.
 */
#include "reader/BookReaderManager.h"

#include "engine/AllPlayers.h"

namespace reader {

BookReaderManager::BookReaderManager()
{
    fillParent();
    _component = make<engine::tabroApplication>(engine::allPlayers());
    _component->fillParent();
    _component->listen(runtime::view::CreationComplete, this, &BookReaderManager::onCreated);
}

void BookReaderManager::onCreated()
{
    _component->unlistenAll(runtime::view::CreationComplete, this);
    _component->setConfigData(std::exchange(_config, {}));
    dispatch(COMPLETE);
}

void BookReaderManager::openBookReader()
{
    if (_component)
        _component->openBookReader();
}

void BookReaderManager::dispose()
{
    // Emptied before the call, so a repeated dispose does nothing.
    if (const auto component = std::exchange(_component, nullptr))
        component->dispose();
}

} // namespace reader
