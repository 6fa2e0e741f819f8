/*
 * Copies the arguments first, then overwrites all but the program's name in the system's own
 * memory, so later readers get them from the copies alone.
 */
#include "runtime/system/Arguments.h"

#include <cstring>

namespace runtime {

Arguments::Arguments(int argc, char** argv)
    : _count(argc)
    , _copies(argv, argv + argc)
{
    for (auto& copy : _copies)
        _texts.push_back(copy.data());
    _texts.push_back(nullptr);
    for (int i = 1; i < argc; ++i)
        std::memset(argv[i], 0, std::strlen(argv[i]));
}

QStringList Arguments::rest() const
{
    QStringList rest;
    for (int i = 1; i < _count; ++i)
        rest.append(QString::fromLocal8Bit(_texts[std::size_t(i)]));
    return rest;
}

} // namespace runtime
