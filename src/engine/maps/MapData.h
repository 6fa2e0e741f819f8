#pragma once

#include "engine/editors/Fields.h"
#include "engine/editors/NodeData.h"

#include <optional>

namespace engine::maps {

enum class Shape { Rectangle, Ellipse, Rhomb };

// One box of a map: a shape with a title, maybe a description, and maybe a resource. Sizes and places are
// those of the box of its texts; the shape lies around it.
struct NodeData : editors::NodeData {
    static NodeData made(); // by the user: with an id of its own
    static NodeData read(const runtime::XmlNode& item);
    runtime::XmlNode::Ptr getXml() const;

    QString layout = "layoutTitle"; // carried along for others
    QString title = "Titre";
    bool hasDescription = false;
    QString description = "";
    double titleSize = 12;
    bool titleBold = false;
    bool titleItalic = false;
    quint32 titleColor = 0;
    double descriptionSize = 12;
    bool descriptionBold = false;
    bool descriptionItalic = false;
    quint32 descriptionColor = 0;
    quint32 graphicColor = 0xF7931E;
    std::optional<QRectF> cropRect; // carried along, too
    Shape shape = Shape::Rectangle;
};

// One line between two nodes. Unknown types and label styles are kept as they are.
struct LinkData {
    static inline const QString TYPE_ARROW_NONE = "typeArrowNone";
    static inline const QString TYPE_ARROW_SINGLE = "typeArrowSingle"; // at the end node
    static inline const QString TYPE_ARROW_DOUBLE = "typeArrowDouble";
    static inline const QString LABEL_STYLE_OVER = "labelStyleOver"; // along the line
    static inline const QString LABEL_STYLE_BOX = "labelStyleBox"; // upright at its middle

    static LinkData made(const QString& startNode, const QString& endNode);
    static LinkData read(const runtime::XmlNode& link);
    runtime::XmlNode::Ptr getXml() const;
    bool joins(const QString& one, const QString& other) const; // in either direction

    QString id;
    QString type = TYPE_ARROW_NONE;
    QString label = "";
    QString labelStyle = LABEL_STYLE_OVER;
    QString startNodeId;
    QString endNodeId;
    QPointF startPoint;
    QPointF endPoint;
    quint32 weight = 2;
    quint32 color = 0xF7931E;
};

// A concept map as its document has it.
struct MapData {
    explicit MapData(const runtime::XmlNode::Ptr& document = nullptr); // none: a new one
    runtime::XmlNode::Ptr getXml() const;

    QString id = ""; // of its resource; empty or "-1": it isn't stored yet
    QString name = "Nouvelle carte mentale";
    std::vector<NodeData> items; // the topmost last
    std::vector<LinkData> links;
};

} // namespace engine::maps
