#pragma once

#include "runtime/values/Xml.h"

#include <QSizeF>

namespace engine {

// Drawings of earlier releases: a "toolBarPack" that counts in the pixels of the page.
class DataConverter {
public:
    // As a document for a board: in percent of the page, which is `percentWidth` wide; without a page size in
    // pixels.
    static runtime::XmlNode::Ptr convertLegacyAnnotationsXML(
        const runtime::XmlNode& legacy, QSizeF page = {}, double percentWidth = 200);
};

} // namespace engine
