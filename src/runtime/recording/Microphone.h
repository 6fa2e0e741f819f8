#pragma once

#include "runtime/system/DeviceService.h"

#include <QByteArray>

#include <functional>

namespace runtime {

// The first microphone of the device.
class Microphone : public DeviceService<Microphone> {
public:
    static constexpr int Rate = 44100; // samples a second, of one channel, 16 bits each

    struct Listener {
        std::function<void(const QByteArray& samples)> heard;
        std::function<void()> lost; // it was unplugged, or taken away
    };
    class Hearing {
    public:
        virtual ~Hearing() = default;
    };

    virtual ~Microphone() = default;
    // Hears until the answer is dropped, and lets go of the device then. None: there is no microphone.
    virtual std::unique_ptr<Hearing> listen(Listener listener);
};

} // namespace runtime
