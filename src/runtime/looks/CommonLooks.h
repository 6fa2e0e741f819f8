#pragma once

#include "runtime/looks/ButtonLook.h"

// Families of looks that differ in their pictogram alone. A table takes a row as it is, or changes it.
//
//     looks::add({ looks::onBar("GridButton", "grid"), looks::onBar("RefreshButton", "refresh") });
namespace runtime::looks {

ButtonLook onBar(const QString& name, const QString& pictogram); // a white sign on a graphite bar
ButtonLook onPaper(const QString& name, const QString& pictogram); // a dark sign on a white page
ButtonLook entry(const QString& name, const QString& pictogram); // of a menu: the sign, then the label

} // namespace runtime::looks
