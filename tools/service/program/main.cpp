/*
 * Sets up a PublisherService from the command line, prints its address and then either runs a
 * given program against it or waits in the event loop. Products, accounts and faults are all in
 * place before the server starts, so the first request already meets them. What can't be done is
 * thrown as a Refusal from any depth and ends in main() as a message and exit code 1. The server
 * answers on its own threads, so the main thread is free to block.
 */
#include "runtime/system/Arguments.h"
#include "service/PublisherService.h"

#include <QGuiApplication>

#include <csignal>
#include <iostream>
#include <sys/prctl.h>

using namespace service;

namespace {

// What the options ask for can't be done; the text says why.
struct Refusal {
    QString reason;
};

// A file that is missing or isn't JSON gives a null document, whose object() and array() are
// empty. Callers that can't do without the file have to check, as setFaults() does.
QJsonDocument readJson(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()) : QJsonDocument();
}

std::vector<Product> products(const QString& folder, int invented)
{
    std::vector<Product> products;
    if (!folder.isEmpty()) {
        const auto listed = readProducts(folder);
        if (!listed)
            throw Refusal{ folder + ": no readable products.json" };
        products = *listed;
    }
    // The invented books share the package of the first listed one. With no listed product they
    // have none and are only announced. It is a copy, because adding to the list may move its
    // elements.
    const auto package = products.empty() ? QString() : products.front().package;
    for (auto& product : inventedProducts(invented, package))
        products.push_back(std::move(product));
    return products;
}

std::vector<Account> accounts(const QString& file)
{
    // Only a missing option leads to the sample accounts; a file that was named but can't be read
    // is refused.
    if (file.isEmpty())
        return sampleAccounts();
    if (const auto listed = readAccounts(file))
        return *listed;
    throw Refusal{ file + ": no readable list of accounts" };
}

void setFaults(Faults& faults, const QString& file)
{
    if (file.isEmpty())
        return;
    const auto list = readJson(file);
    if (!list.isArray())
        throw Refusal{ file + ": no readable list of faults" };
    // The entries are set in the order of the file and the newest goes first, so of two that fit a
    // path the later one wins.
    for (const QJsonValue entry : list.array()) {
        if (!faults.set(entry.toObject()))
            throw Refusal{ file + ": not understood: " + QJsonDocument(entry.toObject()).toJson() };
    }
}

// Runs a program that finds the service through its environment, and ends with it.
int runWith(const PublisherService& service, QStringList command)
{
    auto environment = QProcessEnvironment::systemEnvironment();
    // The service must have been started, or the addresses would carry no usable port. Its
    // settings replace variables of the same name that were inherited.
    const auto settings = service.settings();
    for (auto setting = settings.begin(); setting != settings.end(); ++setting)
        environment.insert(setting.key(), setting.value());

    QProcess process;
    process.setProcessEnvironment(environment);
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.setInputChannelMode(QProcess::ForwardedInputChannel);
    // Runs in the child before the program starts and has the kernel send it SIGTERM if this
    // process dies first.
    process.setChildProcessModifier([] { ::prctl(PR_SET_PDEATHSIG, SIGTERM); });
    // start() takes the list by reference, so it sees the arguments without the program's name,
    // which takeFirst() has removed.
    process.start(command.takeFirst(), command);
    if (!process.waitForStarted())
        throw Refusal{ process.program() + ": " + process.errorString() };
    // Without -1 the wait would end after 30 seconds.
    process.waitForFinished(-1);
    // A program that crashed has no exit code of its own, so it counts as 1.
    return process.exitStatus() == QProcess::NormalExit ? process.exitCode() : 1;
}

int run(const QCommandLineParser& options)
{
    const auto folder = options.value("products");
    PublisherService service(
        products(folder, options.value("invent").toInt()), accounts(options.value("accounts")));
    // Both files are optional: without them there are no results, and the class starts without
    // exercises.
    service.setExercises(readJson(folder + "/exercises.json").object());
    service.giveExercises(readJson(folder + "/classes.json").array());
    setFaults(service.faults(), options.value("faults"));
    if (!service.start(options.value("port").toUShort()))
        throw Refusal{ "Port " + options.value("port") + " is taken" };

    // Printed once the port is known, and flushed at once, so that a script reading the output
    // through a pipe can go on.
    std::cout << service.address().toStdString() << std::endl;
    if (const auto command = options.positionalArguments(); !command.isEmpty())
        return runWith(service, command);
    return QCoreApplication::exec();
}

} // namespace

int main(int argc, char** argv)
{
    runtime::Arguments given(argc, argv); // the program to run may get a password
    // Only the fonts of the invented covers need an application; there is never a window.
    const auto platform = qgetenv("QT_QPA_PLATFORM");
    // Has to be set before the application object is made, which reads it.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(given.count(), given.texts());
    // Restored because runWith() passes this environment on, and the program it starts may well
    // want windows.
    platform.isNull() ? qunsetenv("QT_QPA_PLATFORM") : qputenv("QT_QPA_PLATFORM", platform);

    QCommandLineParser options;
    options.setApplicationDescription("Stands in for the publisher's servers, on this machine only.");
    options.addHelpOption();
    options.addOptions({
        { "port", "Port to listen on; any free one without it.", "number", "0" },
        { "products", "Folder with products.json and what it names.", "folder" },
        { "invent", "Adds so many invented books.", "count", "0" },
        { "accounts", "File of accounts instead of the sample ones.", "file" },
        { "faults", "File with a list of faults.", "file" },
    });
    options.addPositionalArgument(
        "command", "Program to run with this service; both end together.", "[-- program arguments]");
    // Ends the program by itself after --help or an unknown option.
    options.process(application);

    try {
        return run(options);
    } catch (const Refusal& refusal) {
        std::cerr << refusal.reason.toStdString() << std::endl;
        return 1;
    }
}
