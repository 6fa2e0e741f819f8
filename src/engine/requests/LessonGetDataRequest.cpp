/*
 * Writes a stored lesson as the XML document that its editor opens. The lesson's row is asked for
 * first, then the links to its slides, and lessonDocument() builds one `slide` element for each
 * link. Both the found and the missing lesson end in open(), which returns the caller's `cmd` with
 * the document.
 */
#include "engine/requests/LessonGetDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {
namespace {

using runtime::Value;
using runtime::XmlNode;

void addText(XmlNode& element, const char* name, const QString& text)
{
    element.append(XmlNode::element(name))->append(XmlNode::text(text, true));
}

XmlNode::Ptr lessonDocument(const Value& lesson, const Value& slides)
{
    const auto document = XmlNode::element("lesson");
    // The word "null" stands for a missing title; LessonSetDataRequest takes it as no title when
    // the lesson is stored again.
    addText(*document, "title", lesson["title"].toText("null"));
    addText(*document, "id", lesson["id"].toText());

    const auto& rows = slides.items();
    // Stored orders count when all slides have one that isn't zero. Otherwise all are numbered
    // afresh in the order of the rows: 2, 0, 1 becomes 1, 2, 3.
    const bool arePlaced
        = std::all_of(rows.begin(), rows.end(), [](const Value& slide) { return slide["order"].toBool(); });
    const auto list = document->append(XmlNode::element("slides"));
    for (int place = 1; const auto& row : rows) {
        const auto slide = list->append(XmlNode::element("slide"));
        const int position = arePlaced ? row["order"].toInt() : place++;
        slide->append(XmlNode::element("position", QString::number(position)));
        addText(*slide, "id", row["resource_id"].toText());
        // Any type other than Slide is written as a map.
        addText(*slide, "type", row["resource_type_id"] == resourceType::Slide ? "TYPE_SIMPLE" : "TYPE_MAP");
        if (row["title"].toBool())
            addText(*slide, "title", row["title"].toText());
    }
    return document;
}

} // namespace

void LessonGetDataRequest::start()
{
    const auto id = request()["id"];
    askMaybe(Ask::RESOURCE_REQUEST, { { "resource", id } }, [=, this](const Value& lessons) {
        if (lessons.isNothing())
            return open(document::empty());
        askMaybe(Ask::GET_LINKS, { { "target", id } },
            [=, this](const Value& slides) { open(lessonDocument(lessons.at(0), slides)); });
    });
}

void LessonGetDataRequest::open(const Xml::Ptr& lesson)
{
    finish({ { "cmd", request()["cmd"] }, { "xmlData", lesson } });
}

} // namespace engine
