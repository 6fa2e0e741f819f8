#pragma once

#include "runtime/looks/ButtonLook.h"

#include <QBrush>

class QPainter;

namespace runtime {

// Colours that a button adds to its look; an invalid one adds nothing.
struct ButtonColors {
    QColor tint{}; // shifts everything but the label
    QColor own{}; // for the layers that show the button's colour

    bool operator==(const ButtonColors&) const = default;
};

QBrush brush(const Fill& fill, const QRectF& box, const ButtonColors& colors = {});

// A box with its fill and, inside its edge, its border.
void drawPlate(QPainter& painter, const QRectF& box, const Fill& fill, const Corners& corners = {},
    const Border& border = {}, const ButtonColors& colors = {});

} // namespace runtime
