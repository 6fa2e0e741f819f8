#pragma once

#include <memory>

namespace runtime {

// Something that the device does for every application: one for the whole program, and a stand-in in tests
// and tours.
//
//     class FileDialog : public DeviceService<FileDialog> { … };
//     FileDialog::current().open(…);
template <class T>
class DeviceService {
public:
    static T& current() { return *held(); }
    static void replace(std::unique_ptr<T> standIn = std::make_unique<T>()) { held() = std::move(standIn); }

private:
    static std::unique_ptr<T>& held()
    {
        static auto service = std::make_unique<T>();
        return service;
    }
};

} // namespace runtime
