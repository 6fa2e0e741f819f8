/*
 * Keeps one slide at a time in an editor made for its type and stands between that editor and the
 * host. open() either shows the XML that the record holds or sends a REQUEST_DATA whose answer
 * comes back through setReturnData(). Both ways end in show(), which gives the document to the
 * editor or uncovers the notice. Only answers with the id of the open slide count, so open() sets
 * the id before it asks.
 */
#include "engine/lessons/SlideDesk.h"

#include "engine/lessons/CoursePrj.h"
#include "engine/maps/MappeDesk.h"
#include "engine/slides/SlidePrj.h"

using namespace runtime;

namespace engine::lessons {

using editors::EditorEvent;

void SlideDesk::open(const SlideData& slide, const QString& displayMode)
{
    _slideId = slide.id;
    _displayMode = displayMode;
    _isRead = false;
    if (!_editor || _type != slide.type)
        makeEditor(slide.type);
    // A changed slide is newer than what the host has stored, so it is shown from the record and
    // nothing is asked.
    if (slide.isChanged)
        return show(slide.definitionXml);
    dispatch(EditorEvent(EditorEvent::REQUEST_DATA,
        Value::object({ { "cmd", CoursePrj::CMD_SLIDE_DATA }, { "slideId", _slideId },
            { "displayMode", displayMode } }),
        true));
}

void SlideDesk::makeEditor(const QString& type)
{
    _type = type;
    removeChildren();
    if (type == SlideData::TYPE_MAP)
        _editor = make<maps::MappeDesk>();
    else
        _editor = make<slides::SlidePrj>();
    _editor->fillParent();
    // Both setters may have been called before there was an editor, so their last values are
    // handed on here.
    _editor->setConfigData(_config);
    _editor->setResourcesList(_links);
    for (const auto& said : { EditorEvent::REQUEST_DATA, EditorEvent::SHOW_RESOURCE, EditorEvent::CHANGED,
             EditorEvent::READY, EditorEvent::OPEN_RESOURCES_PANEL })
        relay(said);
    _notice = make<Plate>(theme::Paper);
    _notice->fillParent();
    _notice->make<Label>("Cette page ne peut pas être lue.", theme::BodyText, theme::SecondaryText)
        ->centerInParent();
}

void SlideDesk::relay(const EventType& type)
{
    _editor->listen(type, this, [this, type](Event& event) {
        auto info = event.info();
        if (type == EditorEvent::REQUEST_DATA)
            info.set("slideId", _slideId); // two slides may have nodes of the same id
        dispatch(EditorEvent(type, info, true));
    });
}

void SlideDesk::setReturnData(const Value& answer)
{
    // After close() the id is empty, and an answer with an empty slideId would otherwise match it.
    if (_slideId.isEmpty() || answer["slideId"].toText() != _slideId)
        return;
    if (answer["cmd"] == Value(CoursePrj::CMD_SLIDE_DATA))
        show(answer["xmlData"].toXml());
    else
        _editor->setReturnData(answer);
}

void SlideDesk::show(const XmlNode::Ptr& document)
{
    _isRead = true;
    _isReadable = document != nullptr;
    _notice->setVisible(!_isReadable);
    _editor->setVisible(_isReadable);
    // No editor loads an unreadable page, so READY is sent from here; WorkSpace waits for it to
    // read ahead.
    if (_isReadable)
        _editor->openWorkSpace(document, _displayMode);
    else
        dispatch(EditorEvent(EditorEvent::READY, nullptr, true));
}

void SlideDesk::setDisplayMode(const QString& displayMode)
{
    _displayMode = displayMode;
    sheet().setEditable(displayMode == editors::displayMode::Author);
}

bool SlideDesk::isReady() const
{
    return _isRead && (!_isReadable || sheet().isReady());
}

void SlideDesk::setConfigData(const Value& config)
{
    _config = config;
    if (_editor)
        _editor->setConfigData(config);
}

void SlideDesk::setResourcesList(const Value& links)
{
    _links = links;
    if (_editor)
        _editor->setResourcesList(links);
}

XmlNode::Ptr SlideDesk::getXmlData() const
{
    auto document = _editor->getXmlData();
    document->child(u"id")->setText(_slideId);
    return document;
}

} // namespace engine::lessons
