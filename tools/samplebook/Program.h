#pragma once

#include <QByteArray>
#include <QStringList>

#include <functional>

class QIODevice;

namespace samplebook {

// Runs another program, gives it what `feed` writes and answers its output. Throws std::runtime_error with
// its complaint when it fails or isn't installed.
QByteArray runProgram(
    const QString& name, const QStringList& arguments, const std::function<void(QIODevice&)>& feed = {});

} // namespace samplebook
