#pragma once

#include "engine/exercises/activity/PlacedText.h"
#include "runtime/values/Xml.h"

namespace engine {

// The text of an exercise: its title, what is to be done, room for the buttons of pictures, and then lines,
// lists or a table, in which items have their places.
class LayoutDisplay : public PlacedText {
public:
    LayoutDisplay(const runtime::XmlNode& layout, RoomFor roomFor);

    QPointF getItemcontainerPos() const override; // where activities that arrange their items begin
    QPointF getImagesContainerPos() const override;

private:
    using Xml = runtime::XmlNode;

    void addStartPosition(const Xml& start);
    void addList(const Xml& list);
    void addTable(const Xml& table, bool showsNumbers);
    void addLines(const Xml& lines, bool showsNumbers);

    std::shared_ptr<runtime::RichLabel> addText(runtime::View& parent, const QString& markup, double size);
    // Marks in the text whose name has one of the words are places for items; another one stands for its
    // name.
    runtime::RichText textWithPlaces(const QString& markup, const QStringList& words) const;

    std::shared_ptr<runtime::View> _images;
    std::shared_ptr<runtime::View> _items;
};

} // namespace engine
