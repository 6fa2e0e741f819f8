#pragma once

#include "runtime/system/DeviceService.h"

#include <QUrl>

namespace runtime {

// Hands files and pages to the device's other applications, in the way of its desktop.
class OtherApplications : public DeviceService<OtherApplications> {
public:
    virtual ~OtherApplications() = default;

    bool openFile(const QString& file) { return open(QUrl::fromLocalFile(file)); } // false: none takes it
    // A page of the net, or one unpacked from the open book. Anything else could be run instead of shown:
    // nothing happens.
    void openInBrowser(const QString& address);

protected:
    virtual bool open(const QUrl& address);
};

} // namespace runtime
