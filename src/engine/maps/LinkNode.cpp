/*
 * Draws a link between two nodes, finds out whether a finger is on it and lets the user type its
 * label. Whatever moves or alters the line ends in arrange, which keeps the ends, the label's
 * place and the drawn area in step. While the link is selected, a text field among its tools
 * stands in for the drawn label; what is typed there goes through takeLabel into the data, and
 * from there through changed to the listeners.
 */
#include "engine/maps/LinkNode.h"

#include "engine/editors/EditorSheet.h"
#include "engine/editors/EditorSkins.h"
#include "runtime/views/Stage.h"

#include <QPainter>

using namespace runtime;

namespace engine::maps {

using editors::ElementTool;

constexpr double Beside = 10; // pixels from the line, for fingers
constexpr double LabelText = 12;
constexpr double LabelMinWidth = 100;
constexpr double LabelRoom = 40; // beside its text
constexpr QSizeF Arrow{ 10, 20 };

LinkNode::LinkNode(LinkData data)
    : _data(std::move(data))
{
    setName("linkNode");
    setPointerPicture(Qt::PointingHandCursor);
    listen(pointer::Press, this, &LinkNode::press);
}

// ---- Where it runs

void LinkNode::setNodes(const std::shared_ptr<MapNode>& start, const std::shared_ptr<MapNode>& end)
{
    _startNode = start;
    _endNode = end;
    updateNodePoint();
}

// An end without a node stays where its document has it.
void LinkNode::updateNodePoint()
{
    const auto start = _startNode.lock(), end = _endNode.lock();
    // Both centres are brought up to date before either edge is sought, since each edge is the one
    // that faces the other end's centre.
    if (start)
        _data.startPoint = start->area().center();
    if (end)
        _data.endPoint = end->area().center();
    arrange(start ? start->getShape().edgeTowards(_data.endPoint) : _data.startPoint,
        end ? end->getShape().edgeTowards(_data.startPoint) : _data.endPoint);
}

void LinkNode::drawPreview(const MapNode& start, QPointF finger)
{
    // The line starts at the middle of the node's lower side. The points in _data are left as they
    // are.
    const auto box = start.outline();
    arrange({ box.center().x(), box.bottom() }, finger);
}

void LinkNode::arrange(QPointF start, QPointF end)
{
    // Must come before the new ends are set, while _drawnArea still holds the old area.
    drawnAreaChanges();
    _start = start;
    _end = end;
    placeLabel();
    // With a weight of 2 the rim is 12 on every side; the selection's stroke, 10 wide, reaches 5
    // from the line.
    const auto rim = Arrow.width() + _data.weight;
    _drawnArea = outline().adjusted(-rim, -rim, rim, rim);
    // A label can be wider than the line is long, so its box, brought back onto the paper, is
    // added.
    if (!_labelSize.isEmpty())
        _drawnArea |= _toLabel.inverted().mapRect(QRectF(QPointF(), _labelSize));
    redraw();
}

// ---- The label

// Along the line it lies below, and is never upside down.
void LinkNode::placeLabel()
{
    // An empty size is the sign for "no label" that arrange, hits and draw go by, so it is reset
    // before the early return.
    _labelSize = {};
    _toLabel = {};
    if (_data.label.isEmpty())
        return;
    _label.set(_data.label, { theme::font(LabelText), Qt::AlignCenter });
    const auto text = _label.naturalSize();
    // A text 50 wide still gets a box of 100; one of 80 gets 120.
    _labelSize = { std::max(LabelMinWidth, text.width() + LabelRoom), text.height() + theme::Step };

    QTransform fromLabel;
    fromLabel.translate(middle().x(), middle().y());
    if (_data.labelStyle == LinkData::LABEL_STYLE_BOX) {
        fromLabel.translate(-_labelSize.width() / 2, -_labelSize.height() / 2);
    } else {
        const auto way = _end - _start;
        auto angle = qRadiansToDegrees(std::atan2(way.y(), way.x()));
        // Turning by half a circle keeps the slope but puts the text upright: 135 becomes -45, and
        // -120 becomes 60.
        if (std::abs(angle) > 90)
            angle += angle > 0 ? -180 : 180;
        fromLabel.rotate(angle);
        // Only half the width is taken off, so the box's upper edge lies on the line, with the
        // line's middle at the centre of that edge.
        fromLabel.translate(-_labelSize.width() / 2, 0);
    }
    _toLabel = fromLabel.inverted();
}

// Hands out the field that selectedChanged has made, so the selection has to be set before the
// tools are asked for.
std::vector<ElementTool> LinkNode::tools()
{
    const auto nearUpperEnd = [this] {
        // A fifth of the way from the upper end, whichever end that is: from y 100 to y 0 the
        // factor 0.8 gives y 20. The ends are read at each call, so the place follows the line.
        return _start + (_end - _start) * (_start.y() <= _end.y() ? 0.2 : 0.8);
    };
    const auto bin = toolButton(
        "deleteBtn", editors::DeleteSkinName, "Supprimer ce lien", [this] { sheet()->erase(*this); });
    bin->setKeepsFocus(true); // or a second tap on a name that it covers would end the typing
    return { { _labelTxt,
                 [this] {
                     return middle();
                 } },
        { bin, nearUpperEnd } };
}

void LinkNode::selectedChanged()
{
    if (!isSelected()) {
        const auto field = std::exchange(_labelTxt, nullptr);
        // Has to happen before the field is removed: a late Change would reach the handler below,
        // which uses _labelTxt, and that is null by now.
        field->unlistenAll(this);
        field->removeFromParent(); // with the focus, which ends what is still being composed
        return takeLabel(field->text());
    }
    _labelTxt = std::make_shared<TextInput>();
    _labelTxt->setName("labelTxt");
    _labelTxt->setAlign(Qt::AlignHCenter);
    _labelTxt->setText(_data.label);
    fitLabelField();
    // The order matters: fitLabelField measures the label in _data, which takeLabel has to store
    // first, and the tools are placed once the new width is wished for.
    _labelTxt->listen(text::Change, this, [this] {
        takeLabel(_labelTxt->text());
        fitLabelField();
        sheet()->placeTools();
    });
    // Enter gives up the selection, and selectedChanged then takes the text over and drops the
    // field.
    _labelTxt->listen(text::Enter, this, [this] { sheet()->select(nullptr); });
}

void LinkNode::takeLabel(const QString& label)
{
    // Tells of a change only if the text differs, so selecting a link and leaving it again changes
    // nothing.
    if (std::exchange(_data.label, label) != label)
        changed();
}

void LinkNode::fitLabelField()
{
    const auto text = QFontMetricsF(theme::font()).horizontalAdvance(_data.label);
    _labelTxt->wish({ .width = std::max(LabelMinWidth, text + LabelRoom) });
}

void LinkNode::editLabel()
{
    _labelTxt->takeFocus();
}

// ---- What the edit panel changes

void LinkNode::changed()
{
    // The ends stay, but the label's box and the drawn area depend on the text, its style and the
    // weight.
    arrange(_start, _end);
    tellChanged();
}

void LinkNode::setWeight(quint32 weight)
{
    _data.weight = weight;
    changed();
}

void LinkNode::setColor(quint32 color)
{
    _data.color = color;
    changed();
}

void LinkNode::setType(const QString& type)
{
    _data.type = type;
    changed();
}

void LinkNode::setLabelStyle(const QString& style)
{
    _data.labelStyle = style;
    changed();
}

// ---- Under a finger

bool LinkNode::hits(QPointF point) const
{
    if (!isEditable())
        return false;
    // The point is brought into the label's own coordinates, so a slanted label is tested as a
    // plain rectangle.
    if (!_labelSize.isEmpty() && QRectF(QPointF(), _labelSize).contains(_toLabel.map(point)))
        return true;
    const auto way = _end - _start;
    const auto length = QPointF::dotProduct(way, way);
    // How far along the line the nearest point lies, from 0 to 1. For a line from (0, 0) to (100,
    // 0) and a finger at (120, 5) it is 1.2, held at 1, so the distance is measured to the end and
    // not to the line's extension. A line without length counts as its start.
    const auto part
        = length > 0 ? std::clamp(QPointF::dotProduct(point - _start, way) / length, 0.0, 1.0) : 0;
    // Divided by the scale, so the reach stays the same under the finger: at half size it is 20 on
    // the paper.
    return QLineF(point, _start + way * part).length() <= Beside / sheet()->paperScale();
}

void LinkNode::press(PointerEvent&)
{
    if (isSelected())
        return;
    // The old selection goes at the press, but the link is selected at the lift, and not if
    // something else has taken the pointer over meanwhile.
    sheet()->select(nullptr);
    _press.begin({}, [this](PointerEvent& lift) {
        if (!lift.isTakenOver)
            sheet()->select(this);
    });
}

// ---- Its look

void LinkNode::draw(QPainter& painter)
{
    const auto color = theme::rgb(_data.color);
    // Held in range for drawing alone; _data keeps the weight it was given. A weight of 0 is drawn
    // as 1.
    const auto weight = std::clamp<double>(_data.weight, 1, 100);
    painter.setRenderHint(QPainter::Antialiasing);
    if (isSelected()) {
        // Drawn first and 8 wider, so 4 show on either side of the line that covers it.
        painter.setPen(QPen(theme::Selection, weight + 8));
        painter.drawLine(_start, _end);
    }
    painter.setPen(QPen(color, weight));
    painter.setBrush(color);
    painter.drawLine(_start, _end);

    const auto way = _end - _start;
    const auto angle = qRadiansToDegrees(std::atan2(way.y(), way.x()));
    if (_data.type == LinkData::TYPE_ARROW_SINGLE || _data.type == LinkData::TYPE_ARROW_DOUBLE)
        drawArrow(painter, _end, angle);
    if (_data.type == LinkData::TYPE_ARROW_DOUBLE)
        drawArrow(painter, _start, angle + 180);

    // While the link is selected, its text field shows the label.
    if (_labelSize.isEmpty() || isSelected())
        return;
    const QRectF box(QPointF(), _labelSize);
    painter.save();
    // Combined with the painter's transform, not put in its place, or the paper's own position and
    // scale would be lost.
    painter.setTransform(_toLabel.inverted(), true);
    if (_data.labelStyle == LinkData::LABEL_STYLE_BOX) {
        painter.setPen(color);
        painter.setBrush(theme::Paper);
        painter.drawRect(box);
    }
    _label.draw(painter, box, theme::Text);
    painter.restore();
}

// Its tip is the point.
void LinkNode::drawArrow(QPainter& painter, QPointF tip, double angle) const
{
    painter.save();
    painter.translate(tip);
    painter.rotate(angle);
    // Drawn as if pointing right, 20 long and 10 wide, then turned about its tip; pen and brush
    // are those that draw has set.
    painter.drawPolygon(QPolygonF{
        { 0, 0 }, { -Arrow.height(), Arrow.width() / 2 }, { -Arrow.height(), -Arrow.width() / 2 } });
    painter.restore();
}

} // namespace engine::maps
