#pragma once

#include <QString>

namespace reader::externalPlayer {

// Opens a copy of a file with another application. Nothing happens when there is no such file, or when it
// isn't a document, a picture, a sound or a video: nothing that could run leaves the reader.
void open(const QString& source); // its address

// Deletes the copies made on desktops, in the background.
void deleteCopies();

} // namespace reader::externalPlayer
