/*
 * Gathers microphone samples and passes them in batches to a background job that appends them to a
 * WAV file and encodes them as MP3. add() and finish() just note what has come and call work(),
 * which lets one job run at a time. Samples that arrive meanwhile collect in _waiting and leave
 * together as the next batch. The job holds its own reference to Files, so these stay alive until
 * it ends even if the Take is gone.
 */
#include "engine/media/recorder/Take.h"

#include "runtime/events/Background.h"
#include "runtime/recording/Microphone.h"
#include "runtime/system/TemporaryFolder.h"

#include <QDataStream>

using namespace runtime;

namespace engine {

class Take::Files {
public:
    explicit Files(std::unique_ptr<SoundEncoder> encoder)
        : _encoder(std::move(encoder))
    {
    }

    // False: the disk is full.
    bool add(const QByteArray& samples, bool isLast)
    {
        // The folder and the file are made with the first batch. The encoder gets its samples even
        // when the disk takes none.
        const bool isWritten = (_sound.isOpen() || open()) && _sound.write(samples) == samples.size();
        mp3 += _encoder->encode(samples);
        if (isLast) {
            mp3 += _encoder->finish();
            writeHeader();
            _sound.close();
        }
        return isWritten;
    }
    QString soundFile() const { return _sound.fileName(); }

    QByteArray mp3;

private:
    bool open()
    {
        _folder = TemporaryFolder::create();
        if (!_folder)
            return false;
        _sound.setFileName(_folder->path() + "/take.wav");
        // Unbuffered, so that write() meets a full disk at once and not in a later flush.
        if (!_sound.open(QIODevice::WriteOnly | QIODevice::Unbuffered))
            return false;
        writeHeader(); // in place of the one with the length
        return true;
    }

    void writeHeader()
    {
        constexpr quint32 HeaderSize = 44;
        constexpr quint16 SampleSize = sizeof(qint16);
        // At opening the file is empty and this gives 0. At the end a file of 32044 bytes gives
        // 32000 here and 32036 in the RIFF field, which leaves out its own first 8 bytes.
        const auto size = quint32(std::max<qint64>(_sound.size() - HeaderSize, 0));
        _sound.seek(0);
        QDataStream stream(&_sound);
        stream.setByteOrder(QDataStream::LittleEndian);
        stream.writeRawData("RIFF", 4);
        stream << quint32(size + HeaderSize - 8);
        stream.writeRawData("WAVEfmt ", 8);
        stream << quint32(16) << quint16(1) << quint16(1); // plain samples, one channel
        stream << quint32(Microphone::Rate) << quint32(Microphone::Rate * SampleSize);
        stream << SampleSize << quint16(8 * SampleSize);
        stream.writeRawData("data", 4);
        stream << size;
    }

    std::shared_ptr<TemporaryFolder> _folder;
    QFile _sound;
    std::unique_ptr<SoundEncoder> _encoder;
};

Take::Take(std::unique_ptr<SoundEncoder> encoder, Listener listener)
    : _files(std::make_shared<Files>(std::move(encoder)))
    , _listener(std::move(listener))
{
}

Take::~Take() = default;

const QByteArray& Take::mp3() const
{
    return _files->mp3;
}

QString Take::soundFile() const
{
    return _files->soundFile();
}

void Take::add(const QByteArray& samples)
{
    _isEmpty = false;
    _waiting += samples;
    work();
}

void Take::finish()
{
    _isLast = true;
    work();
}

void Take::work()
{
    if (std::exchange(_isBusy, true))
        return;
    inBackground(
        *this,
        [files = _files, samples = std::exchange(_waiting, {}), isLast = _isLast] {
            return std::pair(files->add(samples, isLast), isLast);
        },
        [this](const std::pair<bool, bool>& done) {
            const auto [isWritten, wasLast] = done;
            // _isBusy stays set, so nothing can start another job on the closed file.
            if (wasLast)
                return _listener.ready();
            _isBusy = false;
            // finish() may have come while a job ran that knew nothing of it. One more must then
            // go out, even without samples, to end the MP3 and write the length.
            if (_isLast || !_waiting.isEmpty())
                work();
            if (!isWritten)
                _listener.full();
        },
        [this] { _listener.failed(); });
}

} // namespace engine
