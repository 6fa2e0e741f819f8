#pragma once

#include "engine/editors/SheetNode.h"
#include "engine/maps/NodeShape.h"
#include "runtime/components/TextBlock.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/DragDrop.h"

namespace engine::maps {

// A box of a map with its title, maybe a description, and maybe a resource. It draws its texts itself: only
// the one that is typed in has a field. It grows with them, and shrinks when the user resizes it.
class MapNode : public editors::SheetNode {
public:
    static inline const runtime::EventType TextStartEdit = "textStartEdit";
    static inline const runtime::EventType TextEndEdit = "textEndEdit";

    explicit MapNode(NodeData data);

    const NodeData& data() const override { return _data; }
    NodeShape getShape() const { return { _data.shape, area() }; }
    std::vector<editors::ElementTool> tools() override;

    // What the edit panel changes.
    void setShape(Shape shape);
    void setGraphicColor(quint32 color);
    void addRemoveDescription();
    // Of the text that is edited, else of the description.
    double getTextSize() const { return _data.*fields().size; }
    bool getTextBold() const { return _data.*fields().bold; }
    bool getTextItalic() const { return _data.*fields().italic; }
    quint32 getTextColor() const { return _data.*fields().color; }
    void setTextSize(double size);
    void setTextBold();
    void setTextItalic();
    void setTextColor(quint32 color);

    bool isEditingText() const { return _edited != nullptr; }
    void endTextEdit();
    void turnOn(bool isOn); // a glow: a link may end here

    bool hits(QPointF point) const override;

protected:
    QSizeF shownSize() const override;
    QRectF outlineOf(const QRectF& area) const override { return NodeShape(_data.shape, area).box(); }
    QSizeF sizeFor(QSizeF wished) const override;
    void mediaReady() override { invalidateLayout(); }
    void tapped(const runtime::PointerEvent& tap) override;
    void selectedChanged() override;

    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override;

private:
    // Where one of its texts stands in the record.
    struct TextFields {
        QString NodeData::*text;
        double NodeData::*size;
        bool NodeData::*bold;
        bool NodeData::*italic;
        quint32 NodeData::*color;
        int maxLength;
        const char* name; // of the field
    };
    static const TextFields Title, Description;

    const TextFields& fields() const { return _edited ? *_edited : Description; }
    QFont fontOf(const TextFields& fields) const;
    double heightOf(const TextFields& fields) const; // with the room around the text
    QRectF areaOf(const TextFields& fields) const;
    double mediaTop() const;
    bool showsDescription() const { return _data.hasDescription || _edited == &Description; }
    void drawText(QPainter& painter, const TextFields& fields) const;

    void edit(const TextFields& fields);
    void offerTitle();
    void takeText();
    void styleField();
    void changed(); // by the user: grows with its texts, and stays on the paper

    void enter(runtime::DragEvent& event);
    void drop(runtime::DragEvent& event);

    NodeData _data;
    mutable runtime::TextBlock _title, _description;
    const TextFields* _edited = nullptr; // none: no text is typed in
    std::shared_ptr<runtime::TextArea> _field;
    bool _isGlowing = false;
};

} // namespace engine::maps
