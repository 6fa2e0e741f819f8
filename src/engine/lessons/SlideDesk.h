#pragma once

#include "engine/editors/SheetEditor.h"
#include "engine/lessons/CourseData.h"

namespace engine::lessons {

// A slide in the editor of its type, which it keeps for the next slide of the same type. It asks the host for
// the slide with an EditorEvent that climbs, as does all that the editor says.
class SlideDesk : public runtime::View {
public:
    void open(const SlideData& slide, const QString& displayMode);
    void close() { _slideId = QString(); }
    void setDisplayMode(const QString& displayMode);
    const QString& slideId() const { return _slideId; } // null: none is open
    bool isReadable() const { return _isReadable; } // else it says that it can't be read
    bool isReady() const; // all of it can be seen, as far as it ever will

    void setReturnData(const runtime::Value& answer); // for whatever slide; only its own counts
    void setConfigData(const runtime::Value& config);
    void setResourcesList(const runtime::Value& links);
    bool isDrawerOpen() const { return _editor && sheet().drawer().isOpen(); }
    void setDrawerOpen(bool isOpen) { sheet().drawer().setOpen(isOpen); }

    editors::EditorSheet& sheet() const { return _editor->sheet(); }
    runtime::View& paper() const { return _isReadable ? sheet().paper() : *_notice; } // what is printed
    runtime::XmlNode::Ptr getXmlData() const; // as it is now, with the id of the slide

private:
    void makeEditor(const QString& type);
    void relay(const runtime::EventType& type);
    void show(const runtime::XmlNode::Ptr& document); // none: it can't be read

    QString _slideId;
    QString _type;
    QString _displayMode;
    bool _isRead = false; // or it can't be
    bool _isReadable = false;
    std::shared_ptr<editors::SheetEditor> _editor;
    std::shared_ptr<runtime::View> _notice; // in place of a slide that can't be read
    runtime::Value _config;
    runtime::Value _links;
};

} // namespace engine::lessons
