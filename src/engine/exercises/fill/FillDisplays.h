#pragma once

#include "engine/exercises/activity/ItemDisplay.h"
#include "engine/exercises/tiles/TileDrag.h"
#include "runtime/text/RichTextField.h"

#include <QPainterPath>

namespace engine {

// A text without any frame, which the gap draws itself.
class GapField : public runtime::RichTextField {
public:
    GapField();
    QStringList styleClasses() const override { return { "GapField" }; }
    void finishComposition() { native().endComposition(); }
    void setAreas(std::vector<QRectF> areas) { _areas = std::move(areas); } // to press on; none: its box
    bool hits(QPointF point) const override;

private:
    std::vector<QRectF> _areas;
};

// The field of a gap: what is typed there by hand is the answer; what is shown there otherwise isn't. There
// are three kinds, by the place of the gap.
class IFillDisplay : public DisplayOf<FillObject> {
public:
    void refresh() override { setText(item().userText); }
    QString text() const { return _field->text(); }
    void setText(const QString& text);
    void insertText(const QString& text); // by the keypad, where the caret is
    void answer(const QString& text); // by the user, in another field
    virtual bool accepts(const QString& typed, qsizetype kept) const { return true; } // beside so many
    virtual QRectF editingArea() const; // in its container: where a larger field stands over it
    void finishInput() { _field->finishComposition(); } // what is being composed counts

    void takeFocus() { _field->takeFocus(); }
    bool isFocused() const { return _focused; }
    void setFocused(bool focused); // the keypad types here

protected:
    explicit IFillDisplay(FillObject gap);
    GapField& field() const { return *_field; }
    double lineHeight() const; // of the item's letters
    void draw(QPainter& painter) override;
    void drawFocus(QPainter& painter, const QRectF& box) const;

private:
    void typed();

    std::shared_ptr<GapField> _field = make<GapField>();
    bool _focused = false;
};

// Stands in the running text, as wide as its longest solution, or as the given number of letters.
class FillLayoutDisplay : public IFillDisplay {
public:
    FillLayoutDisplay(FillObject gap, int letters);
    QStringList styleClasses() const override { return { "FillLayoutDisplay" }; }
    QSizeF room() const override { return _room; }

protected:
    QSizeF measure() override { return _room; }

private:
    QSizeF _room;
};

// Lies over a picture. Its text runs through one box after the other, which are drawn as one.
class FillDisplay : public IFillDisplay {
public:
    explicit FillDisplay(FillObject gap);
    QStringList styleClasses() const override { return { "FillDisplay" }; }
    QSizeF room() const override { return _boxes.front().size(); }
    void placeInText(const QRectF& place) override;
    void placeByStyle() override;
    bool accepts(const QString& typed, qsizetype kept) const override;
    QRectF editingArea() const override;
    bool hits(QPointF point) const override;

protected:
    void draw(QPainter& painter) override;

private:
    QRectF _area; // of all boxes, in the exercise
    std::vector<QRectF> _boxes; // in this view
};

// A box for a longer answer, which scrolls or can be moved, also when it can't be answered any more.
class FillScrollDisplay : public IFillDisplay {
public:
    explicit FillScrollDisplay(FillObject gap);
    QStringList styleClasses() const override { return { "FillScrollDisplay" }; }
    void refresh() override;
    bool isAnswerable() const override { return _isAnswerable; }
    void setAnswerable(bool isAnswerable) override;
    QSizeF room() const override { return item().fields.front().box.size(); }
    void placeInText(const QRectF& place) override;
    void placeByStyle() override;
    QRectF editingArea() const override { return paper().translated(x(), y()); }

protected:
    void draw(QPainter& painter) override;

private:
    QRectF paper() const; // within the margin by which it is moved

    bool _isAnswerable = true;
    std::optional<TileDrag> _drag; // none: it stays where it is
};

std::shared_ptr<IFillDisplay> makeFillDisplay(FillObject gap, int longestSolution);

// Around boxes through which one text runs: one figure where they touch, else one for each.
struct GapOutline {
    QPainterPath fill;
    QPainterPath border;
};
GapOutline outlineOf(const std::vector<QRectF>& boxes, double radius);

} // namespace engine
