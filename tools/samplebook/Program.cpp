/*
 * Runs a program to its end, however long it takes, and throws unless it exits with 0.
 */
#include "Program.h"

#include <QProcess>

#include <stdexcept>

namespace samplebook {

QByteArray runProgram(
    const QString& name, const QStringList& arguments, const std::function<void(QIODevice&)>& feed)
{
    QProcess program;
    program.start(name, arguments);
    if (program.waitForStarted() && feed) {
        feed(program);
        // Ends the input; a program that reads all of it would otherwise wait for ever, and so
        // would this one.
        program.closeWriteChannel();
    }
    const bool hasEnded = program.waitForFinished(-1);
    if (!hasEnded || program.exitStatus() != QProcess::NormalExit || program.exitCode() != 0) {
        const auto complaint
            = hasEnded ? QString::fromLocal8Bit(program.readAllStandardError()) : program.errorString();
        throw std::runtime_error(qPrintable(name + ": " + complaint));
    }
    return program.readAllStandardOutput();
}

} // namespace samplebook
