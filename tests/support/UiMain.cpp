/*
 * Runs the tests without a screen unless a platform is chosen, and fails them also when a name is
 * taken twice.
 */
#include "runtime/looks/Names.h"

#include <QApplication>

#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    testing::InitGoogleTest(&argc, argv);
    const int status = RUN_ALL_TESTS();
    return runtime::names::takenTwice().isEmpty() ? status : 1; // each has left its warning
}
