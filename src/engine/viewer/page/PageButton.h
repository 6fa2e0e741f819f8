#pragma once

#include "engine/signs/LearningTypeSign.h"
#include "runtime/components/Button.h"
#include "runtime/views/DragDrop.h"

#include <optional>

namespace engine {

// The mark of a resource on a page: an area over what is printed, the sign of the resource's kind, or both.
// It places itself on the layer of marks, which is as large as the pages.
class PageButton : public runtime::Component {
public:
    // What its layer says.
    struct Frame {
        double iconScale = 1; // from a sign's own pixels to the layer's units
        double percentWidth = 200; // of the layer: 100 a page
        bool isOfUser = false; // who may move and delete it
    };
    explicit PageButton(const Frame& frame);

    // The link to the resource, joined with it. `details`, all in percent of the link's own page, say where
    // the mark is and how it looks. Read once the mark lies on its layer.
    const runtime::Value& data() const { return _data; }
    virtual void setData(const runtime::Value& row);
    bool isUserButton() const { return _frame.isOfUser; }

    void moveIcon(double x, double y); // dropped at that point of the stage: asks for its new place

    QRectF touchArea() const { return iconArea(); }
    bool hits(QPointF point) const override;

protected:
    struct Look {
        QColor color;
        double alpha;
        bool operator==(const Look&) const = default;
    };
    void setLooks(const Look& resting, const Look& pointed);
    virtual void loadIcon(); // asks for the sign of the resource's kind
    void setIcon(const runtime::Value& source);
    void showIcon(bool isShown);
    virtual void clicked(runtime::PointerEvent& event);
    virtual void drag(runtime::DragStartEvent& event); // the sign, with the resource

    bool hasArea() const { return !box().isEmpty(); }
    double iconScale() const { return _frame.iconScale; }
    QSizeF percent() const; // one of them, in the layer's units
    std::optional<double> detail(const char* key) const; // a number, if there is a proper one
    QPointF iconCorner() const { return { _icon->x(), _icon->y() }; }

    void commitProperties() override;
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override { return (box() | iconArea()).adjusted(-1, -1, 1, 1); }

private:
    struct Outline {
        QColor color;
        double alpha = 0; // where it is strong
        bool isStrongAtRight = false;
    };
    std::optional<QPointF> point(const char* x, const char* y) const;
    QColor color(const char* key, QColor missing) const;
    void readLooks();
    void placeIcon();
    QRectF iconArea() const; // empty until it has been loaded, and while it is hidden
    // The sign stands on one, so that it can be read on any picture.
    QColor ground() const { return _frame.isOfUser ? runtime::theme::Graphite : runtime::theme::Paper; }
    void drawArea(QPainter& painter) const;
    void addDeleteButton();
    void setPointed(bool isPointed);
    void onMove(runtime::PointerEvent& event);

    Frame _frame;
    runtime::Value _data;
    bool _isDataNew = false;

    Look _resting, _pointed;
    bool _isPointed = false;
    Outline _outline;
    std::shared_ptr<LearningTypeSign> _icon = make<LearningTypeSign>(
        _frame.isOfUser ? LearningTypeSign::Ink::White : LearningTypeSign::Ink::Black);
    std::shared_ptr<runtime::Button> _deleteButton;
};

} // namespace engine
