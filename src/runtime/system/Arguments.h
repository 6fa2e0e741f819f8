#pragma once

#include <QStringList>

#include <vector>

namespace runtime {

// The arguments of a program, taken out of the system's list of processes, where everybody can read them:
// they may hold a password. To be made first of all in main().
class Arguments {
public:
    Arguments(int argc, char** argv);

    // For the application object, which takes its own ones out. This has to outlive it.
    int& count() { return _count; }
    char** texts() { return _texts.data(); }

    QStringList rest() const; // without the name of the program

private:
    int _count;
    std::vector<QByteArray> _copies;
    std::vector<char*> _texts; // a null ends them
};

} // namespace runtime
