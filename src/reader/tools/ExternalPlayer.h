#pragma once

#include <QString>

namespace reader::externalPlayer {

// Opens a copy of a file with another application. Nothing happens when there is no such file, or when it
// could run: a program, a script, a shortcut.
void open(const QString& source); // its address

// Deletes the copies that are made for desktops, in the background.
void deleteCopies();

} // namespace reader::externalPlayer
