#pragma once

#include "runtime/events/Owner.h"
#include "runtime/recording/Mp3Encoder.h"

#include <QString>

#include <functional>

namespace engine {

// What was said into the microphone. A worker encodes it while it is being said, so that its MP3 file is
// there soon after the last word. The samples themselves go to a file to be listened to, not into memory.
class Take : public runtime::Owner {
public:
    struct Listener {
        std::function<void()> full; // the disk has no room for more
        std::function<void()> ready; // after finish()
        std::function<void()> failed; // it can't be encoded
    };
    Take(std::unique_ptr<runtime::SoundEncoder> encoder, Listener listener);
    ~Take() override;

    void add(const QByteArray& samples);
    void finish();
    bool isEmpty() const { return _isEmpty; }

    // Once it is ready.
    const QByteArray& mp3() const;
    QString soundFile() const; // WAV

private:
    class Files;

    void work();

    std::shared_ptr<Files> _files; // a worker's, as long as one is busy
    Listener _listener;
    QByteArray _waiting;
    bool _isEmpty = true;
    bool _isBusy = false;
    bool _isLast = false; // nothing follows what waits
};

} // namespace engine
