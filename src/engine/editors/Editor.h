#pragma once

#include "runtime/values/Xml.h"
#include "runtime/views/View.h"

namespace engine::editors {

// What the host of an editor speaks to: the editor of maps, of slides or of lessons. It stores nothing
// itself. It asks and tells with EditorEvents on itself, which don't climb; an answer may come before the
// question has returned.
class Editor : public runtime::View {
public:
    static inline const runtime::EventType OpenChange = "openChange"; // another document is in view, or none

    virtual void setReturnData(const runtime::Value& answer) = 0; // { cmd, … } to a command
    virtual void setResourcesList(const runtime::Value& links) = 0; // what the user has put aside
    virtual void setConfigData(const runtime::Value& config) { } // the host's configuration of the book
    virtual bool isOpen() const = 0; // a document is; else its list is shown
    virtual runtime::XmlNode::Ptr getXmlData() const = 0; // the document as it is now; none: none is open
    virtual void closeWorkSpace() = 0; // without a word to the host
    virtual bool isEditable() const = 0; // else the document is only read, or played
    virtual void setEditable(bool isEditable) = 0;
    virtual void exportPdf() { } // once all its pictures are there
    virtual bool isExporting() const { return false; }

protected:
    // Lets the user keep a PDF that has the name of the document, and ends its export: asks where to write
    // it, or, on devices without such a question, gives it to another application.
    void keepPdf(const QByteArray& pdf, const QString& fileName);

private:
    void writePdf(const QByteArray& pdf, const QString& path);
};

} // namespace engine::editors
