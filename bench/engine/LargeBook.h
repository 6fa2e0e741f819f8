#pragma once

#include "MadeBook.h"

#include "books/ZarnMng.h"
#include "reader/DataAnswers.h"
#include "reader/FileAnswers.h"
#include "runtime/views/View.h"

#include <QEventLoop>
#include <QTemporaryDir>

namespace bench {

// A made-up book of 400 pages and 5,000 resources, opened. What is asked from below the host is answered as
// in the reader.
class LargeBook {
public:
    // What else goes into the folder "book" before it is packed, and into that of the user around it.
    explicit LargeBook(const std::function<void(const QString& folder)>& addFiles = {})
    {
        const auto folder = _folder.path();
        tests::writeBook(folder + "/book");
        if (addFiles)
            addFiles(folder);
        tests::useFolders(folder);

        QEventLoop loop;
        runtime::Owner owner;
        auto& package = books::ZarnMng::getInstance();
        package.listen(books::ZarnMng::COMPLETE, &owner, [&] { loop.quit(); });
        package.setFile(tests::packFolder(folder + "/book", "book"));
        loop.exec();

        _files = std::make_unique<reader::FileAnswers>(folder + "/data/resources", folder + "/userfiles");
        _database->setDatabase(folder + "/db");
        reader::answerDataRequests(
            *_host, *_host, { .dataManager = _database, .session = { .user_id = 99, .book_id = 1 } });
        _files->listenTo(*_host);
        const int bookType = 12;
        _database->getResources([this](const runtime::Value& rows) { _book = rows.at(0)["id"]; },
            runtime::Value::object({ { "resource_type_id", bookType } }));
    }

    const std::shared_ptr<runtime::View>& host() const { return _host; }
    books::DBManager& database() const { return *_database; }
    const runtime::Value& id() const { return _book; } // of its resource

private:
    QTemporaryDir _folder;
    std::shared_ptr<runtime::View> _host = std::make_shared<runtime::View>();
    std::shared_ptr<books::DBManager> _database
        = std::make_shared<books::DBManager>(books::Session{ .user_id = 99 }, _folder.path());
    std::unique_ptr<reader::FileAnswers> _files;
    runtime::Value _book;
};

} // namespace bench
