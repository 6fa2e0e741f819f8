/*
 * Compares opening a spread through three engine requests with doing the same queries and file
 * reads by hand, which is the floor. Book holds a large book whose first twenty pages have files
 * of their own. Both ways begin with turn() and share its position, so whichever is called next
 * gets the following spread.
 */
#include "Floor.h"
#include "engine/LargeBook.h"

#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/PageButtonDataRequest.h"
#include "engine/requests/PageDataRequest.h"
#include "engine/requests/RequestController.h"
#include "runtime/system/Files.h"

#include <QApplication>
#include <QRandomGenerator>

using namespace engine;
using books::ZarnMng;
using runtime::Value;

namespace {

constexpr int PagesWithFile = 20;

// About 100 kB, of which some are saved by packing, like the outlines of a page.
QByteArray pageFile(int page)
{
    // Seeded with the page number: the pages differ from each other but are the same in every run.
    QRandomGenerator random(page);
    QByteArray bytes(100'000, '\0');
    // Forty values need about 5.3 of the 8 bits, so packing can bring the 100,000 bytes down to
    // some 66,500.
    for (auto& byte : bytes)
        byte = char(random.bounded(40));
    return bytes;
}

void writePages(const QString& folder)
{
    // Pages count from 1 and are padded to four digits: page 7 becomes book/pages/p0007.swf.
    for (int page = 1; page <= PagesWithFile; ++page)
        runtime::writeFile(
            QString("%1/book/pages/p%2.swf").arg(folder).arg(page, 4, 10, QChar('0')), pageFile(page));
    tests::writeUserData(folder);
}

// The large book, opened by turns at one of its first spreads.
class Book {
public:
    // Goes 0, 2, up to 18 and back to 0. PagesWithFile must stay even, so that the right page, at
    // _left + 1, has a file as well.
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
            // Kept in a variable for the whole loop, since a range-for wouldn't keep the temporary
            // alive behind items().
            const auto assets = resource(page["resource_id"])["assets"];
            for (const auto& asset : assets.items()) {
                // Takes what follows the scheme: "zarn:/book/pages/p0007.swf" gives
                // "book/pages/p0007.swf".
                if (asset["use"] == "page_swf")
                    ZarnMng::getInstance().getFile(asset["filename"].toText().section("zarn:/", 1));
            }
        }
        links(Value::object({ { "target", shown() } }));
        const auto drawings = links(Value::object({ { "target", left()["resource_id"] },
            { "resource_type", "graphic_annotation" }, { "user", 99 }, { "order", 0 } }));
        // Only the last drawing is fetched, so the left page needs at least one.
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
        // A request that finds nothing would be quick and spoil the comparison, so it ends the
        // run.
        runRequest(*_book.host(), request, [](ITabroRequest& done) {
            if (done.data().isNothing())
                qFatal("A request has found nothing");
        });
    }

    Value resource(const Value& id)
    {
        // The callback fills this local through a reference, so the database has to answer before
        // the call returns; links() relies on the same.
        Value row;
        _book.database().getResourceByID(
            [&](const Value& rows) { row = rows.at(0); }, Value::object({ { "resource", id } }));
        return row;
    }
    Value links(const Value& filters)
    {
        Value found;
        _book.database().getLinkedResourcesByTargets([&](const Value& rows) { found = rows; }, filters);
        return found;
    }

    bench::LargeBook _book{ writePages };
    // Asked from the database while the object is built, so it must be declared after _book.
    Value _pages = links(Value::object({ { "target", _book.id() }, { "resource_type", "page" } }));
    int _left = 0;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    Book book;
    floors.compare(
        "opening a spread by requests, against the same queries and files", 1.5, [&] { book.runRequests(); },
        [&] { book.askDirectly(); });
}
