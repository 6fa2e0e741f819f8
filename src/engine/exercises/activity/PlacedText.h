#pragma once

#include "runtime/text/RichLabel.h"

#include <QHash>

namespace engine {

// A text, of one label or many, in which items of the exercise have their places. Their views lie above it.
class PlacedText : public runtime::View {
public:
    // The room that an item's view needs, which is known before the text is made. A width or height of 0, or
    // no such item: as the text has it.
    using RoomFor = std::function<QSizeF(const QString& itemId)>;

    struct Place {
        QString id;
        QRectF area; // in this view's units
    };
    std::vector<Place> places() const; // after each update, which "updateComplete" tells
    QRectF wordsOf(const QString& itemId) const; // that stand beside an item for it; empty: none do
    virtual QPointF getItemcontainerPos() const { return {}; } // where its title and assignment end
    virtual QPointF getImagesContainerPos() const { return {}; } // where buttons of pictures stand

protected:
    explicit PlacedText(RoomFor roomFor)
        : _roomFor(std::move(roomFor))
    {
    }
    // An item in running text, whose label is then to be named; or one that stands by itself.
    runtime::TextSpan box(const QString& itemId, QSizeF usual) const;
    void hasPlaces(const std::shared_ptr<runtime::RichLabel>& label) { _labels.push_back(label); }
    std::shared_ptr<runtime::View> makePlace(runtime::View& parent, const QString& itemId, QSizeF usual);
    void standsFor(const QString& itemId, const std::shared_ptr<runtime::RichLabel>& words)
    {
        _words.insert(itemId, words);
    }

private:
    QSizeF sizeFor(const QString& itemId, QSizeF usual) const;

    RoomFor _roomFor;
    std::vector<std::shared_ptr<runtime::RichLabel>> _labels;
    std::vector<std::pair<QString, std::shared_ptr<runtime::View>>> _views;
    QHash<QString, std::shared_ptr<runtime::RichLabel>> _words;
};

} // namespace engine
