/*
 * Plays a file with GStreamer's playbin and hands its pictures and news to Qt. The library calls
 * keep() and hear() on threads of its own; keep() stores the newest sample under the mutex, and
 * report() queues the callbacks for the thread of _here. takePicture() then fetches the sample as
 * an image. The constructor ends in pause(), so a first picture can come before play().
 */
#include "runtime/media/MediaPipeline.h"

#include "runtime/events/Once.h"
#include "runtime/system/FileAddress.h"

#include <gst/app/gstappsink.h>
#include <gst/gst.h>
#include <gst/video/video.h>

#include <algorithm>

namespace runtime {
namespace {

void startLibrary()
{
    once([] { gst_init(nullptr, nullptr); });
}

// Pictures as Qt paints them, with square pixels.
GstElement* makePictureSink()
{
    auto* sink = gst_element_factory_make("appsink", nullptr);
    // In memory BGRA is the order of Format_RGB32 on little-endian machines, so toImage() needs no
    // conversion.
    auto* form = gst_caps_from_string("video/x-raw, format=BGRA, pixel-aspect-ratio=1/1");
    // Without a last sample the sink doesn't hold on to a picture that was already handed over.
    g_object_set(sink, "caps", form, "max-buffers", 2u, "enable-last-sample", false, nullptr);
    gst_caps_unref(form);
    return sink;
}

// The picture is the library's own memory, which goes back with the last copy.
QImage toImage(GstSample* sample)
{
    GstVideoInfo info;
    if (!gst_video_info_from_caps(&info, gst_sample_get_caps(sample)))
        return {};
    // On the heap, since the mapping has to outlive this function: the image's cleanup unmaps and
    // deletes it.
    auto frame = std::make_unique<GstVideoFrame>();
    if (!gst_video_frame_map(frame.get(), &info, gst_sample_get_buffer(sample), GST_MAP_READ))
        return {};
    const auto* pixels = static_cast<const uchar*>(GST_VIDEO_FRAME_PLANE_DATA(frame.get(), 0));
    const auto stride = GST_VIDEO_FRAME_PLANE_STRIDE(frame.get(), 0);
    return QImage(
        pixels, info.width, info.height, stride, QImage::Format_RGB32,
        [](void* frame) {
            const std::unique_ptr<GstVideoFrame> mapped(static_cast<GstVideoFrame*>(frame));
            gst_video_frame_unmap(mapped.get());
        },
        frame.release());
}

} // namespace

MediaPipeline::MediaPipeline(const QString& file, Reports reports)
    : _reports(std::move(reports))
{
    startLibrary();
    _playbin = gst_element_factory_make("playbin", nullptr);
    auto* sink = makePictureSink();
    // Films of phones say how they were held.
    auto* turn = gst_element_factory_make("videoflip", nullptr);
    gst_util_set_object_arg(G_OBJECT(turn), "video-direction", "auto");
    // Replaces the whole set of flags: what isn't named here, such as subtitles, is off.
    gst_util_set_object_arg(G_OBJECT(_playbin), "flags", "video+audio+soft-volume+deinterlace");
    // The playbin takes over the sink and the filter, so the destructor releases the playbin
    // alone.
    g_object_set(_playbin, "uri", fileAddress(file).toUtf8().constData(), "video-sink", sink, "video-filter",
        turn, nullptr);

    GstAppSinkCallbacks pictures{};
    // Comes once the pipeline has a picture ready while it isn't yet playing, as after the start
    // or a seek; new_sample brings those of the running film.
    pictures.new_preroll = [](GstAppSink* sink, gpointer self) {
        static_cast<MediaPipeline*>(self)->keep(gst_app_sink_pull_preroll(sink));
        return GST_FLOW_OK;
    };
    pictures.new_sample = [](GstAppSink* sink, gpointer self) {
        static_cast<MediaPipeline*>(self)->keep(gst_app_sink_pull_sample(sink));
        return GST_FLOW_OK;
    };
    gst_app_sink_set_callbacks(GST_APP_SINK(sink), &pictures, this, nullptr);

    auto* bus = gst_element_get_bus(_playbin);
    gst_bus_set_sync_handler(
        bus,
        [](GstBus*, GstMessage* message, gpointer self) {
            static_cast<MediaPipeline*>(self)->hear(*message);
            gst_message_unref(message);
            // Nobody reads the bus, so no message may queue there. Dropping one leaves its release
            // to the handler.
            return GST_BUS_DROP;
        },
        this, nullptr);
    gst_object_unref(bus);
    // Comes last, as it starts the threads that call keep() and hear().
    pause();
}

MediaPipeline::~MediaPipeline()
{
    // Has to come first: afterwards no thread can reach this object, and _sample needs no lock.
    gst_element_set_state(_playbin, GST_STATE_NULL); // ends its threads
    gst_object_unref(_playbin);
    if (_sample)
        gst_sample_unref(_sample);
}

void MediaPipeline::play()
{
    gst_element_set_state(_playbin, GST_STATE_PLAYING);
}

void MediaPipeline::pause()
{
    gst_element_set_state(_playbin, GST_STATE_PAUSED);
}

void MediaPipeline::seek(double seconds)
{
    // Kept for time(), which falls back on it when the position is unknown.
    _sought = seconds;
    // Flushing throws away what is already on its way, so the move shows at once; accurate means
    // the exact time and not the nearest key frame.
    const auto flags = GstSeekFlags(GST_SEEK_FLAG_FLUSH | GST_SEEK_FLAG_ACCURATE);
    // A seek that works is answered by ASYNC_DONE in hear(); one that is refused reports here, so
    // that whoever waits for steady isn't left waiting.
    if (!gst_element_seek_simple(_playbin, GST_FORMAT_TIME, flags, gint64(seconds * GST_SECOND)))
        report(_reports.steady); // can't be moved
}

double MediaPipeline::time() const
{
    gint64 time = -1;
    gst_element_query_position(_playbin, GST_FORMAT_TIME, &time);
    return time < 0 ? _sought : double(time) / GST_SECOND; // at their very end some files don't know
}

double MediaPipeline::duration() const
{
    gint64 length = 0;
    gst_element_query_duration(_playbin, GST_FORMAT_TIME, &length);
    // An unknown length counts as 0.
    return double(std::max<gint64>(length, 0)) / GST_SECOND;
}

void MediaPipeline::setVolume(double volume)
{
    g_object_set(_playbin, "volume", volume, nullptr);
}

void MediaPipeline::setMuted(bool isMuted)
{
    g_object_set(_playbin, "mute", gboolean(isMuted), nullptr);
}

// On a thread of the library, like keep().
void MediaPipeline::hear(GstMessage& message)
{
    switch (GST_MESSAGE_TYPE(&message)) {
    case GST_MESSAGE_ASYNC_DONE:
        return report(_reports.steady);
    case GST_MESSAGE_DURATION_CHANGED:
        return report(_reports.lengthChanged);
    case GST_MESSAGE_EOS:
        return report(_reports.end);
    case GST_MESSAGE_ERROR: {
        GError* error = nullptr;
        gst_message_parse_error(&message, &error, nullptr);
        // Runs later, when the error has been freed, and so takes its own copy of the text.
        report([call = _reports.error, reason = QString::fromUtf8(error->message)] { call(reason); });
        return g_error_free(error);
    }
    default:
        return;
    }
}

// Takes over the sample, which is null when the sink had none to give. If three arrive before
// takePicture(), there is one report, and the third is what it gets.
void MediaPipeline::keep(GstSample* sample)
{
    if (!sample)
        return;
    const std::lock_guard lock(_mutex);
    // One that nobody took is skipped: the report of it is still on its way.
    if (auto* skipped = std::exchange(_sample, sample))
        gst_sample_unref(skipped);
    else
        report(_reports.picture);
}

QImage MediaPipeline::takePicture()
{
    GstSample* sample;
    {
        // Held for the exchange alone, so that making the image doesn't hold up the library's
        // threads.
        const std::lock_guard lock(_mutex);
        sample = std::exchange(_sample, nullptr);
    }
    if (!sample)
        return {};
    const auto picture = toImage(sample);
    // The mapped frame keeps its own hold on the buffer, so the image outlives the sample.
    gst_sample_unref(sample);
    return picture;
}

void MediaPipeline::report(std::function<void()> call)
{
    // Queued even on the same thread, so a callback never runs inside seek() or under the lock of
    // keep(). Calls still waiting are dropped when _here goes.
    QMetaObject::invokeMethod(&_here, std::move(call), Qt::QueuedConnection);
}

} // namespace runtime
