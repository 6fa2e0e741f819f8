#pragma once

#include "runtime/looks/ButtonLook.h"

// What most looks are made of. A table starts from these layers and changes what differs:
//
//     const auto star = looks::sign("star", theme::OnGraphite);
//     looks::add({ { .name = "FavoriteButton",
//         .layers = { looks::plate(theme::GraphiteHovered).in(OverStates), star.in(Up | Over),
//             star.in(Down).filled(theme::Pressed), star.in(Disabled).faded(0.3) },
//         .minimum = theme::Finger } });
namespace runtime::looks {

Layer plate(Fill fill, Corners corners = theme::Corner); // fills the button
Layer disc(Fill fill, double size = 0); // in the middle; without a size it fills the button
Layer sign(const QString& pictogram, Fill fill, double size = 24); // in the middle

// At the left end, and the label after it.
Place atLeft(double distance = 12, double size = 24);
Place afterSign(double left = 44, double right = theme::Gap);

// Families of looks that differ in their pictogram alone. A table takes a row as it is, or changes it.
//
//     looks::add({ looks::onBar("GridButton", "grid"), looks::onBar("RefreshButton", "refresh") });
ButtonLook onBar(const QString& name, const QString& pictogram); // a white sign on a graphite bar
ButtonLook onPaper(const QString& name, const QString& pictogram); // a dark sign on a white page
ButtonLook entry(const QString& name, const QString& pictogram); // of a menu: the sign, then the label

} // namespace runtime::looks
