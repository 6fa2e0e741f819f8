#pragma once

#include "engine/editors/Editor.h"
#include "engine/editors/StartPage.h"
#include "engine/lessons/CoursePdf.h"
#include "engine/lessons/WorkSpace.h"

namespace engine::lessons {

// The editor of lessons: the start page with all of them, and over it the one that is open.
class CoursePrj : public editors::Editor {
public:
    // What it asks its host, as REQUEST_DATA. Each is answered with its own `cmd`.
    static inline const QString CMD_COURSES_LIST = "CMD_COURSES_LIST"; // { listData }
    static inline const QString CMD_COURSE_DATA = "CMD_COURSE_DATA"; // { id }: { xmlData }
    static inline const QString CMD_DELETE_COURSE = "CMD_DELETE_COURSE"; // { id }
    static inline const QString CMD_COPY_COURSE = "CMD_COPY_COURSE"; // { id }
    static inline const QString CMD_SLIDE_DATA
        = "CMD_SLIDE_DATA"; // { slideId }: its document and its drawing
    // What it tells, as SEND_DATA. No answer: it isn't stored.
    static inline const QString CMD_CREATE_COURSE = "CMD_CREATE_COURSE"; // { courseId }
    static inline const QString CMD_UPDATE_COURSE = "CMD_UPDATE_COURSE";
    static inline const QString CMD_CREATE_SLIDE = "CMD_CREATE_SLIDE"; // the fields of a slide: { slideId }
    static inline const QString CMD_UPDATE_SLIDE = "CMD_UPDATE_SLIDE";
    static inline const QString CMD_DELETE_SLIDE = "CMD_DELETE_SLIDE";

    CoursePrj();

    void setReturnData(const runtime::Value& answer) override;
    void setResourcesList(const runtime::Value& links) override;
    void setConfigData(const runtime::Value& config) override;
    bool isOpen() const override { return _workSpace != nullptr; }
    runtime::XmlNode::Ptr getXmlData() const override;
    void closeWorkSpace() override;
    bool isEditable() const override { return _workSpace && !_workSpace->isPlayed(); }
    void setEditable(bool isEditable) override; // else it is played
    void exportPdf() override;
    bool isExporting() const override { return _pdf != nullptr; }

    const std::shared_ptr<WorkSpace>& workSpace() const { return _workSpace; } // none: no lesson is open

private:
    void openWorkSpace(CourseData course);
    void endExport();
    void ask(const runtime::EventType& type, const QString& command, const runtime::Value& lesson = nullptr);

    std::shared_ptr<editors::StartPage> _startPage;
    std::shared_ptr<WorkSpace> _workSpace;
    std::shared_ptr<CoursePdf> _pdf; // while the lesson is exported
    runtime::Value _config;
    runtime::Value _links;
};

} // namespace engine::lessons
