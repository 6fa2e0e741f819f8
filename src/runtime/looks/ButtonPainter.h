#pragma once

#include "runtime/looks/PlatePainter.h"

#include <QCache>
#include <QPixmap>

class QPainter;

namespace runtime {

// Draws any look. Each look, state and size is painted once, shadows included, into a picture that all
// buttons share; the pictures used last are kept.
class ButtonPainter {
public:
    static ButtonPainter& shared();
    explicit ButtonPainter(qsizetype maxBytes);

    // Everything but the label, with the button's top-left corner at the origin. The button sets
    // ButtonLook::alphaIn() on itself, since it fades as one with its label.
    void draw(
        QPainter& painter, const ButtonLook& look, ButtonState state, QSizeF size, ButtonColors colors = {});

    // All that draw() touches in any state.
    static QRectF drawnArea(const ButtonLook& look, QSizeF size);

    int pictureCount() const { return int(_pictures.count()); }
    qsizetype bytes() const { return _pictures.totalCost(); }

private:
    // Layers that multiply with what lies beneath the button need a picture of their own.
    struct Sheet {
        bool isMultiplied;
        QPointF corner; // from the button's own
        QPixmap picture;
    };
    using Sheets = std::vector<Sheet>;
    struct Key {
        const ButtonLook* look;
        ButtonState state;
        QSize pixels;
        int scale; // in steps
        QRgb tint, own;

        bool operator==(const Key&) const = default;
        friend size_t qHash(const Key& key, size_t seed)
        {
            return qHashMulti(seed, key.look, int(key.state), key.pixels.width(), key.pixels.height(),
                key.scale, key.tint, key.own);
        }
    };
    struct Job;

    static Sheets paint(const Job& job);

    QCache<Key, Sheets> _pictures;
};

} // namespace runtime
