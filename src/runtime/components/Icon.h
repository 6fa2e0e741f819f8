#pragma once

#include "runtime/looks/Theme.h"
#include "runtime/views/View.h"

namespace runtime {

// A pictogram that stands by itself. Lets presses through.
class Icon : public View {
public:
    explicit Icon(QString pictogram = {}, double size = 24, QColor color = theme::Text);

    void setPictogram(const QString& pictogram); // an empty name draws nothing
    void setColor(QColor color);

protected:
    QSizeF measure() override { return { _natural, _natural }; }
    void draw(QPainter& painter) override;

private:
    QString _pictogram;
    double _natural;
    QColor _color;
};

} // namespace runtime
