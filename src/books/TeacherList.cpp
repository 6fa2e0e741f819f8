/*
 * Fetches the list of a book's files for teachers and picks out the resources whose files are on
 * it. request() starts the download and keeps the callback, onAnswer() hands it the names, and
 * addNamed() later compares them with the resources. One request runs at a time.
 */
#include "books/TeacherList.h"

#include "runtime/system/Http.h"
#include "runtime/system/Settings.h"

#include <QNetworkReply>

namespace books {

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
    // Blanks and line ends go, and a comma is put at both ends, so that the first and last names
    // can be found like the others: "a.pdf, b.pdf" becomes ",a.pdf,b.pdf,".
    auto names = QString::fromUtf8(list);
    names.removeIf([](QChar c) { return c.isSpace(); });
    return ',' + names + ',';
}

} // namespace

TeacherList::~TeacherList()
{
    drop();
}

void TeacherList::drop()
{
    // The member is cleared as the reply is handed over, so a second drop() does nothing.
    if (_reply)
        runtime::http::drop(std::exchange(_reply, nullptr), _listener);
}

void TeacherList::request(const QString& bookCode, Answer answer)
{
    // Gives up an earlier request, whose answer would otherwise arrive at the new callback.
    drop();
    _answer = std::move(answer);
    _reply = runtime::http::get(addressOf(bookCode));
    QObject::connect(_reply, &QNetworkReply::finished, &_listener, [this] { onAnswer(); });
}

void TeacherList::onAnswer()
{
    // A failed request gives a single comma, in which no name can be found. The body is read
    // before drop() gives up the reply.
    const QString files = runtime::http::isSuccess(*_reply) ? namesIn(_reply->readAll()) : ",";
    drop();
    _answer(files);
}

void TeacherList::addNamed(const QString& files, const ResourceFiles& resources, runtime::Value& teacherRes)
{
    for (const auto& [code, file] : resources) {
        // An empty name would look for ",,", which is just what namesIn() makes of an empty list.
        if (!file.isEmpty() && files.contains(',' + file + ','))
            teacherRes.set(code, file);
    }
}

} // namespace books
