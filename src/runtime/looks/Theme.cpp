/*
 * Makes the font of the screens in whole pixels: 13.5 becomes 14.
 */
#include "runtime/looks/Theme.h"

#include <cmath>

namespace runtime::theme {

QFont font(double pixels, QFont::Weight weight)
{
    QFont font(QStringLiteral("Lato"));
    font.setPixelSize(int(std::lround(pixels)));
    font.setWeight(weight);
    return font;
}

} // namespace runtime::theme
