#pragma once

#include <QByteArray>
#include <QString>

namespace samplebook {

// A movie that waits for a press, shows its scenes one after the other with a sound, and waits again.
// First its width, the name of a sound and the seconds of a scene; then a line of drawings for each scene.
// Throws std::runtime_error.
QByteArray livingMovie(const QString& text, const QString& drawings);

} // namespace samplebook
