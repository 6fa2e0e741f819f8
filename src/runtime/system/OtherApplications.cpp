#include "runtime/system/OtherApplications.h"

#include "runtime/system/FileAddress.h"
#include "runtime/system/TemporaryFolder.h"

#include <QDesktopServices>

namespace runtime {
namespace {

std::unique_ptr<OtherApplications>& others()
{
    static auto others = std::make_unique<OtherApplications>();
    return others;
}

} // namespace

OtherApplications& OtherApplications::current()
{
    return *others();
}

void OtherApplications::replace(std::unique_ptr<OtherApplications> standIn)
{
    others() = std::move(standIn);
}

void OtherApplications::openInBrowser(const QString& address)
{
    const auto file = localFile(address);
    if (file.isEmpty())
        return open(QUrl(address));
    TemporaryFolder::keepUntilExit(file);
    openFile(file);
}

void OtherApplications::open(const QUrl& address)
{
    QDesktopServices::openUrl(address);
}

} // namespace runtime
