#include "engine/board/AnnotationsBoard.h"

using namespace runtime;

namespace engine {

void AnnotationsBoard::setAnnotationsData(const XmlNode::Ptr& document)
{
    if (document && document->isElement()) {
        _annotations.document = document->deepCopy();
        return;
    }
    _annotations.document = XmlNode::element("root");
    _annotations.document->append(XmlNode::element("annotations"));
}

} // namespace engine
