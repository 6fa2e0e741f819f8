/*
 * Keeps the folder of the user's storage and logs it as a URL.
 */
#include "books/PathUtil.h"

#include "books/Logger.h"

#include <QUrl>

namespace books {

void PathUtil::setLocalStore(const QString& folder)
{
    _localStore = folder;
    Logger::getInstance().log("[PathUtil]", "localStore", QUrl::fromLocalFile(folder).toString());
}

} // namespace books
