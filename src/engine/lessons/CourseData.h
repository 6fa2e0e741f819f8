#pragma once

#include "runtime/values/Value.h"
#include "runtime/values/Xml.h"

namespace engine::lessons {

// One slide of a lesson. Its document belongs to the editor of its type.
struct SlideData {
    static inline const QString TYPE_SIMPLE = "TYPE_SIMPLE"; // tiles
    static inline const QString TYPE_MAP = "TYPE_MAP"; // a concept map

    static SlideData read(const runtime::XmlNode& slide);
    runtime::XmlNode::Ptr getXml() const;

    QString id = ""; // of its resource; empty: it isn't stored yet
    QString type;
    QString title = "";
    int position = 0; // from 1

    // As they were read or changed last; none: not read yet.
    runtime::XmlNode::Ptr definitionXml;
    runtime::XmlNode::Ptr playAnnotationXml; // what was drawn while it was played
    // What isn't stored yet.
    bool isChanged = false;
    bool isDrawnOn = false;
};

// A lesson. Its slides stand in the order in which they were made; their positions say how they follow each
// other.
struct CourseData {
    explicit CourseData(const runtime::XmlNode::Ptr& document = nullptr); // none: a new one
    runtime::XmlNode::Ptr getXml() const;

    SlideData* getSlideDataById(const QString& id); // none: there is no such slide
    SlideData* getSlideDataByPosition(int position);
    SlideData* getFirstSlideData();
    void removeSlideData(const QString& id); // those behind it move up
    void moveSlideData(const QString& id, int position); // those between make room

    QString id = "";
    QString title = "Titre du cours";
    std::vector<SlideData> slides;
    bool isChanged = false; // its title or the order of its slides isn't stored yet

private:
    void closeGaps();
};

} // namespace engine::lessons
