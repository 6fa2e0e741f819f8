#include "books/PathUtil.h"

#include "books/Logger.h"

#include <QUrl>

namespace books {

std::unique_ptr<PathUtil> PathUtil::_instance;

PathUtil& PathUtil::getInstance()
{
    if (!_instance)
        _instance.reset(new PathUtil);
    return *_instance;
}

void PathUtil::dispose()
{
    _instance.reset();
}

void PathUtil::setLocalStore(const QString& folder)
{
    _localStore = folder;
    Logger::getInstance().log("[PathUtil]", "localStore", QUrl::fromLocalFile(folder).toString());
}

} // namespace books
