#pragma once

#include <QImage>
#include <QObject>

#include <functional>
#include <memory>
#include <mutex>

typedef struct _GstElement GstElement;
typedef struct _GstMessage GstMessage;
typedef struct _GstSample GstSample;

namespace runtime {

// The media library behind a MediaPlayer: one file, from its opening to its end. The library works in threads
// of its own; everything that it reports arrives here on the thread of the user interface.
class MediaPipeline {
public:
    struct Reports {
        std::function<void()> steady; // opened or moved, and the picture of this place is there
        std::function<void()> lengthChanged;
        std::function<void()> picture;
        std::function<void()> end;
        std::function<void(const QString& reason)> error;
    };

    MediaPipeline(const QString& file, Reports reports);
    ~MediaPipeline();

    void play();
    void pause();
    void seek(double seconds); // "steady" follows
    double time() const;
    double duration() const; // 0: not known
    QImage takePicture(); // the newest; null when it was taken already
    void setVolume(double volume);
    void setMuted(bool isMuted);

private:
    void hear(GstMessage& message);
    void keep(GstSample* sample);
    void report(std::function<void()> call); // a copy, which may end this pipeline

    Reports _reports;
    QObject _here; // on the thread of the user interface
    GstElement* _playbin;
    double _sought = 0; // where the last seek led
    std::mutex _mutex; // of the sample
    GstSample* _sample = nullptr;
};

} // namespace runtime
