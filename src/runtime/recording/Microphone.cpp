/*
 * Opens the first audio input and passes its samples to the listener as they arrive. The
 * constructor starts the source, then ties three signals to one context object: new samples, a
 * change of state and a change in the list of devices. The last two may end in reportLoss(), which
 * tells the listener once.
 */
#include "runtime/recording/Microphone.h"

#include <QAudioDevice>
#include <QAudioSource>
#include <QMediaDevices>

namespace runtime {
namespace {

class DeviceHearing : public Microphone::Hearing {
public:
    DeviceHearing(const QAudioDevice& device, const QAudioFormat& format, Microphone::Listener listener)
        : _listener(std::move(listener))
        , _source(device, format)
    {
        // A tenth of a second: at 44100 samples of 2 bytes that is 8820 bytes.
        _source.setBufferSize(format.bytesForDuration(100'000)); // a larger one makes the first words wait
        auto* sound = _source.start();
        if (!sound) {
            reportLoss();
            return;
        }
        QObject::connect(sound, &QIODevice::readyRead, &_context, [this, sound] {
            if (const auto samples = sound->readAll(); !samples.isEmpty())
                _listener.heard(samples);
        });
        QObject::connect(&_source, &QAudioSource::stateChanged, &_context, [this] {
            if (_source.error() != QAudio::NoError && _source.error() != QAudio::UnderrunError)
                reportLoss();
        });
        QObject::connect(&_devices, &QMediaDevices::audioInputsChanged, &_context, [this, device] {
            if (!QMediaDevices::audioInputs().contains(device))
                reportLoss();
        });
    }

private:
    // Later: whoever hears it drops this.
    void reportLoss()
    {
        // One unplugging can show up both as a source error and as a missing device, so the flag
        // lets only the first through.
        if (!std::exchange(_isLost, true))
            QMetaObject::invokeMethod(&_context, _listener.lost, Qt::QueuedConnection);
    }

    Microphone::Listener _listener;
    QAudioSource _source;
    QMediaDevices _devices;
    bool _isLost = false;
    // Declared last to be destroyed first: that cuts the connections and discards a queued loss
    // before the source and the listener go.
    QObject _context;
};

} // namespace

std::unique_ptr<Microphone::Hearing> Microphone::listen(Listener listener)
{
    const auto devices = QMediaDevices::audioInputs();
    if (devices.isEmpty())
        return nullptr;
    QAudioFormat format;
    format.setSampleRate(Rate);
    format.setChannelCount(1);
    format.setSampleFormat(QAudioFormat::Int16);
    return std::make_unique<DeviceHearing>(devices.first(), format, std::move(listener));
}

} // namespace runtime
