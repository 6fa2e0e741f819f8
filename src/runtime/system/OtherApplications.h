#pragma once

#include <QString>

#include <memory>

namespace runtime {

// The device's other applications, opened in the way of its desktop.
class OtherApplications {
public:
    static OtherApplications& current();
    static void replace(std::unique_ptr<OtherApplications> others); // by a stand-in; none: the real ones

    virtual ~OtherApplications() = default;
    virtual void openFile(const QString& file); // with the application for its kind
    virtual void openInBrowser(const QString& address); // a page of the net or a local one
};

} // namespace runtime
