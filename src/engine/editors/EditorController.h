#pragma once

#include "engine/players/base/Player.h"

namespace engine::editors {

// Makes the requests of an editor's host. What answers a command of the editor is told as SEND_DATA.
class EditorController : public PlayerController {
public:
    void viewReady(); // the configuration and the drawer
    virtual void getList() = 0; // for the start page
    void getReadyToUse(); // what the user has put aside
    void changeReadyToUse(const char* action, const runtime::Value& items);
    void getResourceData(const runtime::Value& command); // { nodeId, resourceId, resourceCode }

    void setRequestResponce(ITabroRequest& request) override; // classes that override it call it last

protected:
    runtime::Value withBook(runtime::Value parameters) const; // to which new documents are linked

private:
    runtime::Value _config;
};

} // namespace engine::editors
