#include "books/TeacherList.h"

#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QNetworkReply>

namespace books {

using namespace std::chrono_literals;

namespace {

QUrl addressOf(const QString& bookCode)
{
    const auto server = runtime::serverSetting("TESSARO_CATALOGUE_URL", "https://catalogue.tessaro.example");
    // Whatever the package gives for its code stays one name in this folder.
    return QUrl::fromEncoded(server.toUtf8() + "/zarn/datas/secondaire/resglobal/"
        + QUrl::toPercentEncoding(bookCode) + "-resglobal.txt");
}

QString namesIn(const QByteArray& list)
{
    auto names = QString::fromUtf8(list);
    names.removeIf([](QChar c) { return c.isSpace(); });
    return ',' + names + ',';
}

} // namespace

TeacherList::~TeacherList()
{
    if (_reply)
        runtime::http::drop(_reply, _listener);
}

void TeacherList::request(const QString& bookCode, Answer answer)
{
    _answer = std::move(answer);
    _reply = runtime::http::get(addressOf(bookCode));
    QObject::connect(_reply, &QNetworkReply::finished, &_listener,
        [this] { end(runtime::http::isSuccess(*_reply) ? namesIn(_reply->readAll()) : ","); });
    _patience.start(5s);
}

void TeacherList::end(const QString& files)
{
    _patience.stop();
    runtime::http::drop(std::exchange(_reply, nullptr), _listener);
    _answer(files);
}

} // namespace books
