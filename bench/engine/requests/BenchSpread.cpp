#include "Floor.h"
#include "MadeBook.h"

#include "books/ZarnMng.h"
#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/PageButtonDataRequest.h"
#include "engine/requests/PageDataRequest.h"
#include "engine/requests/RequestController.h"
#include "reader/DataAnswers.h"
#include "reader/FileAnswers.h"
#include "runtime/system/Files.h"

#include <QApplication>
#include <QEventLoop>
#include <QRandomGenerator>
#include <QTemporaryDir>

using namespace engine;
using books::DBManager;
using books::ZarnMng;
using runtime::Value;

namespace {

constexpr int PagesWithFile = 20;

// About 100 kB, of which some are saved by packing, like the outlines of a page.
QByteArray pageFile(int page)
{
    QRandomGenerator random(page);
    QByteArray bytes(100'000, '\0');
    for (auto& byte : bytes)
        byte = char(random.bounded(40));
    return bytes;
}

// The large book, opened by turns at one of its first spreads.
class Book {
public:
    explicit Book(const QString& folder)
        : _database(std::make_shared<DBManager>(books::Session{ .user_id = 99 }, folder))
        , _files(folder + "/data/resources", folder + "/userfiles")
    {
        _database->setDatabase(folder + "/db");
        reader::answerDataRequests(
            *_host, *_host, { .dataManager = _database, .session = { .user_id = 99, .book_id = 1 } });
        _files.listenTo(*_host);
        const int bookType = 12;
        Value book;
        _database->getResources([&](const Value& rows) { book = rows.at(0)["id"]; },
            Value::object({ { "resource_type_id", bookType } }));
        _pages = links(Value::object({ { "target", book }, { "resource_type", "page" } }));
    }

    void turn() { _left = (_left + 2) % PagesWithFile; }

    void runRequests()
    {
        turn();
        run<PageDataRequest>(Value::object({ { "left", left() }, { "right", right() } }));
        run<PageButtonDataRequest>(shown());
        run<DrawingToolsDataRequest>(Value::object({ { "target", left()["resource_id"] }, { "order", 0 } }));
    }

    // The same queries and files, without a question.
    void askDirectly()
    {
        turn();
        for (const auto& page : { left(), right() }) {
            const auto assets = resource(page["resource_id"])["assets"];
            for (const auto& asset : assets.items()) {
                if (asset["use"] == "page_swf")
                    ZarnMng::getInstance().getFile(asset["filename"].toText().section("zarn:/", 1));
            }
        }
        links(Value::object({ { "target", shown() } }));
        const auto drawings = links(Value::object({ { "target", left()["resource_id"] },
            { "resource_type", "graphic_annotation" }, { "user", 99 }, { "order", 0 } }));
        resource(drawings.at(drawings.size() - 1)["resource_id"]);
    }

private:
    Value left() const { return _pages.at(_left); }
    Value right() const { return _pages.at(_left + 1); }
    Value shown() const
    {
        return Value::list({ Value::object({ { "id", left()["resource_id"] } }),
            Value::object({ { "id", right()["resource_id"] } }) });
    }

    template <class R>
    void run(const Value& parameters)
    {
        const auto request = std::make_shared<R>();
        request->setRequest(parameters);
        runRequest(*_host, request, [](ITabroRequest& done) {
            if (done.data().isNothing())
                qFatal("A request has found nothing");
        });
    }

    Value resource(const Value& id)
    {
        Value row;
        _database->getResourceByID(
            [&](const Value& rows) { row = rows.at(0); }, Value::object({ { "resource", id } }));
        return row;
    }
    Value links(const Value& filters)
    {
        Value found;
        _database->getLinkedResourcesByTargets([&](const Value& rows) { found = rows; }, filters);
        return found;
    }

    std::shared_ptr<runtime::View> _host = std::make_shared<runtime::View>();
    std::shared_ptr<DBManager> _database;
    reader::FileAnswers _files;
    Value _pages;
    int _left = 0;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    const QTemporaryDir temporary;
    const auto folder = temporary.path();
    tests::writeBook(folder + "/book");
    for (int page = 1; page <= PagesWithFile; ++page)
        runtime::writeFile(
            QString("%1/book/pages/p%2.swf").arg(folder).arg(page, 4, 10, QChar('0')), pageFile(page));
    tests::writeUserData(folder);
    tests::useFolders(folder);

    QEventLoop loop;
    runtime::Owner owner;
    ZarnMng::getInstance().listen(ZarnMng::COMPLETE, &owner, [&] { loop.quit(); });
    ZarnMng::getInstance().setFile(tests::packFolder(folder + "/book", "book"));
    loop.exec();

    Book book(folder);
    floors.compare(
        "opening a spread by requests, against the same queries and files", 1.5, [&] { book.runRequests(); },
        [&] { book.askDirectly(); });
}
