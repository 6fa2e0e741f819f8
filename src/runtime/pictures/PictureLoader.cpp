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

constexpr qint64 LargestFile = 128 * 1024 * 1024;

struct Loaded {
    Picture::Ptr picture;
    QString error;
};

// The pictures that somebody holds, by their content.
class KnownPictures {
public:
    Loaded read(const QByteArray& bytes)
    {
        const auto size = std::size_t(bytes.size());
        const Key key{ qHashBits(bytes.data(), size, 1), qHashBits(bytes.data(), size, 2) };
        if (const auto known = find(key))
            return { known, {} };
        Loaded loaded;
        loaded.picture = Picture::read(bytes, &loaded.error);
        if (loaded.picture)
            add(key, loaded.picture);
        return loaded;
    }

private:
    using Key = std::pair<std::size_t, std::size_t>;

    Picture::Ptr find(const Key& key)
    {
        const std::lock_guard lock(_oneAtATime);
        const auto place = _pictures.find(key);
        return place == _pictures.end() ? nullptr : place->second.lock();
    }
    void add(const Key& key, const Picture::Ptr& picture)
    {
        const std::lock_guard lock(_oneAtATime);
        std::erase_if(_pictures, [](const auto& entry) { return entry.second.expired(); });
        _pictures[key] = picture;
    }

    std::mutex _oneAtATime;
    std::map<Key, std::weak_ptr<const Picture>> _pictures;
};

Loaded readBytes(const QByteArray& bytes)
{
    static auto& known = *new KnownPictures; // workers may still use it at the end
    return known.read(bytes);
}

Loaded readFile(const QString& path)
{
    const QFileInfo info(path);
    if (!info.isFile() || info.size() > LargestFile)
        return { nullptr, info.exists() ? "no file, or too large a one" : "there is no such file" };
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return { nullptr, file.errorString() };
    return readBytes(file.readAll());
}

} // namespace

// One load. Whoever drops it hears nothing more of it.
class PictureLoader::Request : public Owner {
public:
    explicit Request(Done done)
        : _done(std::move(done))
    {
    }
    ~Request() override
    {
        if (_reply)
            http::drop(_reply, _listener);
    }

    void start(const Value& source)
    {
        if (source.type() == Value::Type::Bytes)
            return inWorker([bytes = source.toBytes()] { return readBytes(bytes); });
        const auto address = source.toText();
        if (address.startsWith("http:") || address.startsWith("https:"))
            return fetch(QUrl(address));
        const auto file = localFile(address);
        inWorker([path = file.isEmpty() ? address : file] { return readFile(path); });
    }

private:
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
        QObject::connect(_reply, &QNetworkReply::downloadProgress, &_listener, [this](qint64 received) {
            if (received > LargestFile)
                _reply->abort();
        });
        QObject::connect(_reply, &QNetworkReply::finished, &_listener, [this] {
            if (http::isSuccess(*_reply))
                inWorker([bytes = _reply->readAll()] { return readBytes(bytes); });
            else
                finish({ nullptr, http::failureText(*_reply) });
        });
    }

    void finish(const Loaded& loaded)
    {
        const auto hold = shared_from_this(); // the next load may begin in there
        guarded("completion", [&] { _done(loaded.picture, loaded.error); });
    }

    Done _done;
    QNetworkReply* _reply = nullptr;
    QObject _listener;
};

PictureLoader::PictureLoader() = default;
PictureLoader::~PictureLoader() = default;

void PictureLoader::load(const Value& source, Done done)
{
    _request = std::make_shared<Request>(std::move(done));
    _request->start(source);
}

void PictureLoader::cancel()
{
    _request.reset();
}

} // namespace runtime
