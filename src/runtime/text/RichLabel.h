#pragma once

#include "runtime/components/ReadingText.h"
#include "runtime/looks/Theme.h"
#include "runtime/text/FlowLayout.h"
#include "runtime/views/InputEvents.h"

#include <QTextDocument>

#include <map>

namespace runtime {

namespace text {
inline const EventType Link = "textLink"; // one was tapped; the info is its address or name
} // namespace text

// A rich text to read. Lets presses through, but for its links once somebody listens for text::Link here.
class RichLabel : public ReadingText {
public:
    explicit RichLabel(RichText text = {}, double size = theme::BodyText, QColor color = theme::Text);

    const RichText& text() const { return _text; }
    void setText(RichText text);

    // How the text is written where it doesn't say so itself.
    void setFont(const QFont& font);
    void setTextSize(double pixels);
    void setColor(QColor color);
    void setAlign(Qt::Alignment align);
    void setLineHeight(double pixels); // 0: as the text needs it
    void setMaxLines(
        int lines); // 0, unless said otherwise: as many as the text needs; the rest is cut by "…"

    // Another look for a link, of which colours and underline count; an empty one takes it off. Breaks no
    // line anew.
    void setLinkLook(const QString& link, const TextStyle& look);
    QRectF linkBox(const QString& link) const; // around all of its lines; empty where there is none
    QString linkAt(QPointF point) const;
    QRectF textBox() const; // around all that is written

    // Where the inline boxes lie since the last update, and other sizes for them.
    std::vector<FlowLayout::PlacedBox> inlineBoxes() const;
    void resizeBox(const QString& id, QSizeF size);

    bool hits(QPointF point) const override;

protected:
    QSizeF naturalSize() override;
    double heightFor(double width) override;
    bool mayBreak() const override { return true; }
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;

private:
    void fillDocument();
    void breakFor(double width); // -1: only where the text says so
    void cutLines();
    double textHeight() const { return _flow->documentSize().height(); }
    QPointF textCorner() const; // in the label
    void onClick(PointerEvent& event);

    RichText _text;
    QColor _color;
    Qt::Alignment _align = Qt::AlignLeft | Qt::AlignTop;
    int _maxLines = 0;
    std::map<QString, TextStyle> _linkLooks;

    QTextDocument _document; // the text as it is shown
    FlowLayout* _flow; // the document's own
    double _width = Unset; // for which the lines were made
    QSizeF _natural; // empty: not measured yet
    bool _isCut = false;
};

} // namespace runtime
