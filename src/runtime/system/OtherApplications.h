#pragma once

#include "runtime/system/DeviceService.h"

#include <QUrl>

namespace runtime {

// Hands files and pages to the device's other applications, in the way of its desktop.
class OtherApplications : public DeviceService<OtherApplications> {
public:
    virtual ~OtherApplications() = default;

    void openFile(const QString& file) { open(QUrl::fromLocalFile(file)); }
    // A page of the net, or one unpacked from the open book. Anything else could be run instead of shown:
    // nothing happens.
    void openInBrowser(const QString& address);

protected:
    virtual void open(const QUrl& address);
};

} // namespace runtime
