/*
 * Checks that the queries for turning a page do not slow down as a book grows. Two databases are
 * filled with made-up rows, 400 pages against 24, with about as much on a page in both. The same
 * series of queries then goes to either, so a ratio well above 1 means that their cost follows the
 * size of the tables.
 */
#include "Floor.h"

#include "books/BookLoad.h"
#include "books/DBManager.h"
#include "books/DBManagerV2.h"
#include "books/Schema.h"

#include <QApplication>
#include <QTemporaryDir>

using namespace books;
using runtime::Value;

namespace {

constexpr int Page = 14, Video = 2, Drawing = 17;
constexpr int PerPage = 20; // what is placed on each page, in either book
constexpr Session Pupil{ .user_id = 99, .book_id = 1, .book_resource_id = 1 };

// A book in its database, opened as the reader does it.
class OpenBook {
public:
    OpenBook(const QString& file, int pages, int userResources)
        : _pages(pages)
        , _host(Pupil, QFileInfo(file).path())
    {
        // The rows have to be in the file before the two managers open it.
        writeEmptyDatabase(file);
        BookLoad(file, rows(userResources)).run();
        _host.setDatabase(file);
        _engine.setDatabase(file);
    }

    // All that the engine asks for while one page takes the place of another.
    void turnPage()
    {
        // Goes round the pages: after page 400 of 400 comes 400 % 400 + 1 = 1, which is resource
        // 2.
        _page = _page % _pages + 1;
        const Value page = _page + 1; // the book is resource 1
        const Answer answer = [](const Value&) {
        };
        _host.getResourceByID(answer, Value::object({ { "resource", page } }));
        _host.getLinkedResourcesByTargets(answer, Value::object({ { "target", page } }));
        _host.getLinkedResourcesByTargets(answer,
            Value::object({ { "target", page }, { "resource_type", "graphic_annotation" },
                { "user", Pupil.user_id }, { "order", 0 } }));
        // One more query follows for each link found, so the cost of a turn grows with what lies
        // on the page.
        const auto places = _engine.getLinks(Value::object({ { "resource_id", page } }));
        for (const auto& link : places.items())
            _engine.getResourceByID(
                Value::object({ { "id", link["target_id"] }, { "includeAsset", false } }));
    }

private:
    BookRows rows(int userResources)
    {
        BookRows rows;
        rows.resource_types
            = { { .id = Page, .resource_type_code = "page" }, { .id = Video, .resource_type_code = "video" },
                  { .id = Drawing, .resource_type_code = "graphic_annotation" } };
        const auto add = [&rows](qint64 type, qint64 user = 1) {
            // Ids count from 1 in the order of the calls. So the book has to be added first and
            // the pages right after it: page 1 becomes resource 2, page 400 resource 401.
            const auto id = qint64(rows.resources.size()) + 1;
            rows.resources.push_back({ .id = id,
                .resource_code = QString::number(id),
                .title = "Une ressource",
                .content = "{\"category\":\"\"}",
                .user_id = user,
                .resource_type_id = type,
                .assets = { { .filename = "zarn:/ressources/un_fichier.mp4", .use = "launch_file" } } });
            return id;
        };
        const auto place = [&rows](qint64 resource, qint64 target, double order = 0, qint64 user = 1) {
            rows.links.push_back({ .id = qint64(rows.links.size()) + 1,
                .user_id = user,
                .details = R"({"icon_visibility":true,"x":12.5,"y":40,"width":10,"height":8})",
                .resource_id = resource,
                .target_id = target,
                .order = order });
        };

        const auto book = add(12);
        for (int page = 1; page <= _pages; ++page)
            place(add(Page), book, page);
        // Spreads the items evenly: with 400 pages, items 0 and 400 both go to resource 2, and
        // each page gets 20.
        for (int item = 0; item < _pages * PerPage; ++item)
            place(add(Video), 2 + item % _pages);
        for (int drawing = 0; drawing < userResources; ++drawing)
            place(add(Drawing, Pupil.user_id), 2 + drawing % _pages, 0, Pupil.user_id);
        return rows;
    }

    int _pages;
    int _page = 0;
    DBManager _host;
    DBManagerV2 _engine;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    const QTemporaryDir folder;

    // 1000 drawings on 400 pages and 60 on 24 both make 2.5 a page, so the books differ in their
    // size alone.
    OpenBook large(folder.filePath("large"), 400, 1000);
    OpenBook small(folder.filePath("small"), 24, 60);
    floors.compare(
        "turning a page of a large book, against a small one", 1.5, [&] { large.turnPage(); },
        [&] { small.turnPage(); });
}
