#pragma once

#include <QString>

namespace books {

// What the words of a package's resource list stand for in the type tables.
struct ImportUtil {
    static int getResourceTypeID(QStringView type);
    static int getLearningTypeID(QStringView icon); // "exe" and "exe_user" are the same
};

} // namespace books
