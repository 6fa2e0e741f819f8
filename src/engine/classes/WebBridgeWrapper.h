#pragma once

#include "books/ClassWork.h"
#include "runtime/web/WebPaneBridge.h"

namespace engine {

// The page of the class, and the four functions of the application that it calls: "getBookResources",
// "playResource", "hideWebView" and "closeWebView".
class WebBridgeWrapper : public runtime::WebPaneBridge {
public:
    static inline const runtime::EventType CLOSE = "close";
    static inline const runtime::EventType HIDE = "hide";
    // Info is what the page asked for, { resource_id, user_id, classroom_id }, with the row of the
    // `resource`.
    static inline const runtime::EventType PLAY_RESOURCE = "playResource";

    explicit WebBridgeWrapper(const std::shared_ptr<books::ClassWork>& work);

    void setTeacherRes(const runtime::Value& codes) { _teacherRes = codes; }
    void setIsTeacher(bool isTeacher) { _isTeacher = isTeacher; }

    void callRestored(); // the function that the page has named when it asked to be hidden, once

private:
    runtime::Value getBookResources() const;
    runtime::Value playResource(runtime::Value asked);

    std::shared_ptr<books::ClassWork> _work;
    runtime::Value _teacherRes; // by their codes
    bool _isTeacher = false;
    QString _callbackOnRestore;
};

} // namespace engine
