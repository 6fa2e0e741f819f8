#pragma once

#include <QPointF>
#include <QRectF>
#include <QString>

namespace engine::editors {

// The resource that a node shows.
struct MediaData {
    QString id = ""; // in the open book; empty: it shows none
    QString type;
    double previewWidth = 0;
    double previewHeight = 0;
    QString title;
    // Tells the resource: its id is another one after an update of the book, and in every other book. Empty
    // in documents that others have written.
    QString code = "";

    bool isEmpty() const { return id.isEmpty(); }
};

// What the documents of all sheets say of a node. Places and sizes are the paper's own units.
struct NodeData {
    QString id;
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;
    MediaData media;

    // As it can be shown, whatever a damaged document says.
    QRectF area() const;
};

// For a node or a link that the user makes: the time in milliseconds, and never the same twice.
QString newId();

} // namespace engine::editors
