#pragma once

#include <QStringList>

// Looks, skins and the classes of the style sheet are found by name. Whoever takes one first keeps it.
namespace runtime::names {

bool take(const char* kind, const QString& name); // false, with a warning: it is taken
QStringList takenTwice(); // since the last call; any of them fails the tests and the tour

} // namespace runtime::names
