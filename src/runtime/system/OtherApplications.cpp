/*
 * Hands an address to the desktop's handler, after a filter that lets web addresses and unpacked
 * pages through and drops the rest.
 */
#include "runtime/system/OtherApplications.h"

#include "runtime/system/FileAddress.h"
#include "runtime/system/TemporaryFolder.h"

#include <QDesktopServices>
#include <QFileInfo>

namespace runtime {

void OtherApplications::openInBrowser(const QString& address)
{
    static const QStringList pages{ "html", "htm", "xhtml" };
    const auto file = localFile(address);
    const QUrl url(address);
    // A local page, "Page.HTML" as well as "page.html", must lie in a TemporaryFolder, which then
    // stays for its reader.
    if (file.isEmpty() && (url.scheme() == "http" || url.scheme() == "https"))
        open(url);
    else if (pages.contains(QFileInfo(file).suffix().toLower()) && TemporaryFolder::keepUntilExit(file))
        openFile(file);
}

bool OtherApplications::open(const QUrl& address)
{
    return QDesktopServices::openUrl(address);
}

} // namespace runtime
