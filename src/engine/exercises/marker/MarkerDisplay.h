#pragma once

#include "engine/exercises/activity/ItemDisplay.h"

#include <QFontMetricsF>
#include <QStaticText>

namespace engine {

// How the words of a paragraph are written, which they share.
struct WordForm {
    explicit WordForm(const StyleOptions& style);

    QFont font;
    QFontMetricsF metrics;
    double blankWidth;
    double height;
    QColor color;
    double groundAlpha;
    QColor plainGround; // of words that aren't marked
};

// A word, or a blank, on the colour with which it is marked. Feedback is a sign at its corner.
class MarkerDisplay : public DisplayOf<MarkerObject> {
public:
    MarkerDisplay(MarkerObject word, std::shared_ptr<const WordForm> form);
    QStringList styleClasses() const override { return { "MarkerDisplay" }; }

    // The name of a colour; others than the user's are only shown.
    void show(const QString& color, Feedback sign = Feedback::None);
    const QString& shownColor() const { return _colorName; }
    QSizeF room() const override { return _room; }
    void showReport(double badgeRoom) override;
    void placeByStyle() override { } // the text places it
    bool hits(QPointF point) const override;

protected:
    // There are many, which draw themselves: none looks for a skin.
    void joinedStage() override { }
    void commitProperties() override { }
    QSizeF measure() override { return _room; }
    QRectF drawnArea() const override;
    void draw(QPainter& painter) override;

private:
    std::shared_ptr<const WordForm> _form;
    QStaticText _text; // its letters are laid out once
    QSizeF _room;
    QString _colorName = MarkerObject::NoHilight;
    QColor _ground;
};

} // namespace engine
