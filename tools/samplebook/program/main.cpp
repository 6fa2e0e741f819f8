#include "../BookFolder.h"

#include <QGuiApplication>

#include <cstdio>
#include <exception>

// Makes the folder of a book package out of its texts and drawings.
int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    const auto arguments = application.arguments();
    if (arguments.size() != 3) {
        std::fputs("usage: tessaro-samplebook SOURCES FOLDER\n", stderr);
        return 1;
    }
    try {
        samplebook::BookFolder(arguments[1], arguments[2]).make();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
