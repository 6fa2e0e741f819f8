#include "runtime/system/TemporaryFolder.h"

#include "runtime/system/FileAddress.h"

#include <QDir>

#include <vector>

namespace runtime {
namespace {

std::vector<std::weak_ptr<TemporaryFolder>>& folders()
{
    static std::vector<std::weak_ptr<TemporaryFolder>> folders;
    return folders;
}

} // namespace

TemporaryFolder::TemporaryFolder()
    : _folder(QDir::tempPath() + "/tessaro-XXXXXX")
{
}

std::shared_ptr<TemporaryFolder> TemporaryFolder::create()
{
    const std::shared_ptr<TemporaryFolder> folder(new TemporaryFolder);
    if (!folder->_folder.isValid())
        return nullptr;
    std::erase_if(folders(), [](const auto& old) { return old.expired(); });
    folders().push_back(folder);
    return folder;
}

void TemporaryFolder::keepUntilExit(const QString& file)
{
    static std::vector<std::shared_ptr<TemporaryFolder>> kept;
    for (const auto& folder : folders()) {
        if (auto held = folder.lock(); held && isInside(held->path(), file))
            kept.push_back(std::move(held));
    }
}

} // namespace runtime
