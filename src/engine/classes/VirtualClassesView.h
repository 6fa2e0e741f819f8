#pragma once

#include "engine/core/tabroApplication.h"

namespace engine {

// The virtual classes, which a teacher's or a pupil's browser shows over the open book.
class VirtualClassesView : public runtime::View {
public:
    const QString& serverUrl() const { return _serverUrl; }
    void setServerUrl(const QString& url) { _serverUrl = url; } // ends in "/"
    void setTeacherRes(const runtime::Value& codes) { _teacherRes = codes; }
    const runtime::Value& sessionData() const { return _sessionData; }
    void setSessionData(const runtime::Value& data) { _sessionData = data; } // user_id, user_code, isTeacher
    void setBookComponent(std::shared_ptr<tabroApplication> root) { _bookComponent = std::move(root); }

    using View::show;
    void show() { } // the page of the class
    bool isOpen() const { return false; }
    void showSnapshot(bool isStill) { }

private:
    QString _serverUrl;
    runtime::Value _teacherRes;
    runtime::Value _sessionData;
    std::shared_ptr<tabroApplication> _bookComponent;
};

} // namespace engine
