/*
 * Parses bytes as JSON, writes the value again and adds its rows to an empty book, first as
 * resources and then as links. Each row is read both ways, whatever it was meant to be.
 */
#include "Target.h"

#include "books/BookBuilder.h"
#include "runtime/values/Json.h"

using namespace books;

namespace fuzz {

std::vector<QByteArray> seeds()
{
    return {
        R"([{"id":5,"resource_code":"NOTE","title":"L'\u00eele \"\ud83c\udf0b\"","content":"{\"value\":\"<a/>\"}",
"value":-1.5e3,"user_id":99,"resource_type_id":17,"created_at":"2024-03-05T10:00:00Z",
"assets":[{"id":5,"filename":"userfile:/a/b","local_file":null}]}])",
        R"([{"id":6,"user_id":99,"details":null,"book_id":1,"resource_id":"NOTE","target_id":"p12","order":2}])",
        R"({"resources_assigned":[{"resource_code":"r1"}],"resources_results":null})",
    };
}

void read(const QByteArray& bytes)
{
    const auto content = runtime::json::parse(QByteArrayView(bytes));
    if (!content)
        return;
    runtime::json::write(*content);

    BookBuilder book({}, {});
    for (const auto& row : content->items())
        book.addUserResource(ResourceRow::read(row));
    // A second pass, so that all resources are in the book before the first link.
    for (const auto& row : content->items())
        book.addUserLink(LinkRow::read(row));
}

} // namespace fuzz
