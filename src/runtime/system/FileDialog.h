#pragma once

#include "runtime/events/Owner.h"
#include "runtime/system/DeviceService.h"

#include <QString>

#include <functional>

namespace runtime {

// Where the user chooses one of the device's files, or a place for a new one, in the way of its desktop. The
// application goes on meanwhile:
//
//     FileDialog::current().open(*this, [this](const QString& file) { import(file); });
//
// Nobody is called when the user cancels, or once the owner is gone.
class FileDialog : public DeviceService<FileDialog> {
public:
    using Chosen = std::function<void(const QString& file)>;

    virtual ~FileDialog() = default;

    void open(const Owner& owner, const Chosen& chosen, const QString& folder = {});
    void save(const Owner& owner, const QString& proposedName, const Chosen& chosen);

protected:
    enum class Purpose { Open, Save };
    // `start` is the folder that is shown first, or the proposed name.
    virtual void ask(Purpose purpose, const QString& start, const Chosen& chosen);
};

} // namespace runtime
