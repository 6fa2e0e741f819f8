/*
 * Keeps one set of names for the whole program, each joined with its kind, so two kinds may share
 * a name. Clashes gather until takenTwice() hands them over and empties the list.
 */
#include "runtime/looks/Names.h"

#include <QSet>

namespace runtime {
namespace {

QSet<QString> taken;
QStringList clashes;

} // namespace

bool names::take(const char* kind, const QString& name)
{
    const auto full = QString("%1 \"%2\"").arg(kind, name);
    if (!taken.contains(full)) {
        taken.insert(full);
        return true;
    }
    qWarning("There is a %s already", qUtf8Printable(full));
    clashes << full;
    return false;
}

QStringList names::takenTwice()
{
    return std::exchange(clashes, {});
}

} // namespace runtime
