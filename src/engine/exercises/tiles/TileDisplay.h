#pragma once

#include "engine/exercises/activity/ItemDisplay.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/text/RichLabel.h"

namespace engine {

// What a tile shows: a text, a picture or both, the text below. A text that doesn't fit is marked by a blue
// edge.
class TileFace : public runtime::View {
public:
    explicit TileFace(const TileObject& tile);
    void setCapital(bool isCapital); // the text begins with a capital letter

protected:
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;

private:
    void addPicture(const QString& source, QSizeF room);

    QString _text;
    double _corners;
    std::shared_ptr<runtime::RichLabel> _label; // null: only a picture
    bool _isCapital = false;
    bool _isCut = false;
};

// The view of a tile, as large as the document says or as its text needs.
template <std::derived_from<TileObject> Item>
class TileDisplay : public DisplayOf<Item> {
public:
    explicit TileDisplay(Item tile)
        : DisplayOf<Item>(std::move(tile))
        , _face(this->template make<TileFace>(this->item()))
    {
        _face->fillParent();
    }
    TileFace& face() { return *_face; }

protected:
    QSizeF measure() override { return _face->preferredSize(); }

private:
    std::shared_ptr<TileFace> _face;
};

} // namespace engine
