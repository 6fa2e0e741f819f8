#pragma once

#include <QString>

namespace reader::externalPlayer {

// Opens a copy of a file with another application. False: there is no such file, no application or no room
// for it, or it isn't a document, a picture, a sound or a video: nothing that could run leaves the reader.
bool open(const QString& source); // its address

// Deletes the copies made on desktops, in the background.
void deleteCopies();

} // namespace reader::externalPlayer
