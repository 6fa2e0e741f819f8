/*
 * Turns bytes, a file or a web address into a picture in a worker and reports to the caller's
 * function. Each load is a Request: it first asks a shared table of pictures that are still in
 * use, then sends the reading to a worker, for web addresses after a download. Every way ends in
 * finish(). The table holds weak pointers, so it keeps no picture alive itself. A new load or
 * cancel() drops the Request, and with it the report.
 */
#include "runtime/pictures/PictureLoader.h"

#include "runtime/events/Background.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Http.h"

#include <QFile>
#include <QFileInfo>
#include <QNetworkReply>

#include <map>
#include <mutex>

namespace runtime {
namespace {

// Holds for files on disk and for downloads alike.
constexpr qint64 LargestFile = 128 * 1024 * 1024;

// A picture, or the reason why there is none. Both are empty when the request was gone before its
// worker began.
struct Loaded {
    Picture::Ptr picture;
    QString error;
};

// Content is told apart by its length and a hash, which is quicker than copying it. What was read to be
// shown small isn't for where it is large.
struct Key {
    qsizetype length;
    std::size_t hash;
    qint64 mostPixels;

    auto operator<=>(const Key&) const = default;
};

Key keyOf(QByteArrayView content, qint64 mostPixels)
{
    return { content.size(), qHashBits(content.data(), std::size_t(content.size())), mostPixels };
}

// A file is known again by its name, size and time, without reading it.
Key keyOf(const QFileInfo& file, qint64 mostPixels)
{
    // The path goes in last: a file name that holds "%1" would otherwise be taken for a place to
    // fill. A changed file has another time or size, so another key, and is read anew.
    const auto stamp = QString("%1 %2 %3").arg(file.size()).arg(file.lastModified().toMSecsSinceEpoch());
    return keyOf(stamp.arg(file.filePath()).toUtf8(), mostPixels);
}

// The pictures that somebody holds.
class KnownPictures {
public:
    static KnownPictures& shared()
    {
        static auto* known = new KnownPictures; // workers may still use it at the end
        return *known;
    }
    Picture::Ptr find(const Key& key)
    {
        const std::lock_guard lock(_oneAtATime);
        const auto place = _pictures.find(key);
        // The entry may outlive its picture; lock() then gives none, just as for an unknown key.
        return place == _pictures.end() ? nullptr : place->second.lock();
    }
    void add(const Key& key, const Picture::Ptr& picture)
    {
        const std::lock_guard lock(_oneAtATime);
        // Entries whose picture has gone are swept out whenever one is added, so the table doesn't
        // grow with everything ever loaded.
        std::erase_if(_pictures, [](const auto& entry) { return entry.second.expired(); });
        _pictures[key] = picture;
    }

private:
    std::mutex _oneAtATime;
    std::map<Key, std::weak_ptr<const Picture>> _pictures;
};

// Reads only what isn't known yet.
template <class Bytes>
Loaded read(const Key& key, Bytes bytes)
{
    // The table isn't locked while a picture is decoded. Two workers may thus read the same one;
    // both results are good, and the later takes the entry.
    Loaded loaded{ KnownPictures::shared().find(key), {} };
    if (loaded.picture)
        return loaded;
    loaded.picture = Picture::read(bytes(), &loaded.error, key.mostPixels);
    // Failures aren't remembered, so the next load tries again.
    if (loaded.picture)
        KnownPictures::shared().add(key, loaded.picture);
    return loaded;
}

Loaded readBytes(const QByteArray& bytes, qint64 mostPixels)
{
    return read(keyOf(bytes, mostPixels), [&] { return bytes; });
}

Loaded readFile(const QString& path, qint64 mostPixels)
{
    const QFileInfo info(path);
    if (!info.isFile() || info.size() > LargestFile)
        return { nullptr, info.exists() ? "no file, or too large a one" : "there is no such file" };
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return { nullptr, file.errorString() };
    // The key is made before the content is read. If the file changes in between, its new stamp
    // won't match this entry and the next load reads it again.
    return read(keyOf(info, mostPixels), [&] { return file.readAll(); });
}

QString fileAt(const QString& address)
{
    const auto file = localFile(address);
    // What localFile() doesn't take for a file address is used as a plain path.
    return file.isEmpty() ? address : file;
}

Picture::Ptr knownFrom(const Value& source, qint64 mostPixels)
{
    // Downloads are filed under their bytes, not their address. A web address is therefore fetched
    // again, but what arrives needn't be decoded again while the picture is in use.
    const auto key = source.isText() ? keyOf(QFileInfo(fileAt(source.toText())), mostPixels)
                                     : keyOf(source.toBytes(), mostPixels);
    return KnownPictures::shared().find(key);
}

} // namespace

// One load. Whoever drops it hears nothing more of it.
class PictureLoader::Request : public Owner {
public:
    Request(Done done, qint64 mostPixels)
        : _done(std::move(done))
        , _mostPixels(mostPixels)
    {
    }
    ~Request() override
    {
        if (_reply)
            http::drop(_reply, _listener);
    }

    Picture::Ptr start(const Value& source)
    {
        const auto known = knownFrom(source, _mostPixels);
        if (known)
            inWorker([known] { return Loaded{ known, {} }; }); // the same road, so never inside this call
        else
            read(source);
        return known;
    }

private:
    void read(const Value& source)
    {
        // The work takes copies of all it needs, since the request may be dropped while a worker
        // is still busy.
        if (source.type() == Value::Type::Bytes)
            return inWorker(
                [most = _mostPixels, bytes = source.toBytes()] { return readBytes(bytes, most); });
        const auto address = source.toText();
        if (address.startsWith("http:") || address.startsWith("https:"))
            return fetch(QUrl(address));
        inWorker([most = _mostPixels, file = fileAt(address)] { return readFile(file, most); });
    }

    template <class Read>
    void inWorker(Read read)
    {
        auto work = [read = std::move(read), life = life()] {
            return life.expired() ? Loaded() : read(); // nobody waits for pages that were leafed over
        };
        inBackground(*this, std::move(work), [this](const Loaded& loaded) { finish(loaded); });
    }

    void fetch(const QUrl& address)
    {
        _reply = http::get(address);
        // abort() makes the reply finish with an error, so a download that grows too large is
        // reported through the handler below.
        QObject::connect(_reply, &QNetworkReply::downloadProgress, &_listener, [this](qint64 received) {
            if (received > LargestFile)
                _reply->abort();
        });
        QObject::connect(_reply, &QNetworkReply::finished, &_listener, [this] {
            if (http::isSuccess(*_reply))
                inWorker([most = _mostPixels, bytes = _reply->readAll()] { return readBytes(bytes, most); });
            else
                finish({ nullptr, http::failureText(*_reply) });
        });
    }

    void finish(const Loaded& loaded)
    {
        // The caller's function may start another load, which replaces _request. Without this
        // hold, the request and the function in it would be destroyed while the function runs.
        const auto hold = shared_from_this(); // the next load may begin in there
        guarded("completion", [&] { _done(loaded.picture, loaded.error); });
    }

    Done _done;
    qint64 _mostPixels;
    QNetworkReply* _reply = nullptr;
    QObject _listener;
};

PictureLoader::PictureLoader() = default;
PictureLoader::~PictureLoader() = default;

Picture::Ptr PictureLoader::load(const Value& source, Done done, qint64 mostPixels)
{
    // Replacing the pointer drops the load before. The new one must be held here before start(),
    // as it hands out references to itself.
    _request = std::make_shared<Request>(std::move(done), mostPixels);
    return _request->start(source);
}

void PictureLoader::cancel()
{
    _request.reset();
}

} // namespace runtime
