#pragma once

#include "books/Logger.h"
#include "books/PathUtil.h"
#include "reader/BookApp.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"

#include "MadeBook.h"

#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

namespace tests {

// The reader host with a book that lies beside what useFolders() puts into a folder.
inline std::shared_ptr<reader::BookApp> startReader(runtime::Stage& stage, const QString& folder,
    const QString& package = "book.zarn", bool isTeacher = false)
{
    const auto host = stage.content().make<reader::BookApp>();
    host->setZarnFilePath(runtime::fileAddress(folder + '/' + package));
    host->setPlayerFilePath(runtime::fileAddress(folder));
    host->setUserFilePath(runtime::fileAddress(folder));
    host->setUserID("ZWxldmU=");
    host->setIsTeacher(isTeacher);
    host->startReader();
    return host;
}

// Ends at the shelf, or where the book can't be read.
inline std::shared_ptr<reader::BookApp> showShelf(runtime::Stage& stage, const QString& folder)
{
    const auto host = startReader(stage, folder);
    if (!QTest::qWaitFor([&] { return !host->screen().isLoading(); }, 30'000))
        throw std::runtime_error("the loading never ends");
    return host;
}

inline void openFromShelf(reader::BookApp& host)
{
    auto& stage = *host.stage();
    stage.update();
    stage.click(*host.find("cover"));
    if (!host.bookManager())
        throw std::runtime_error("the book doesn't open");
    stage.update();
}

// A small book that the reader host has opened, as the application does it. Views that a test adds to
// engine() ask their questions from there, as the engine's requests do.
class OpenBook : public testing::Test {
public:
    // The first view of a class below another one.
    template <class V>
    static V* search(runtime::View& view)
    {
        if (auto* found = dynamic_cast<V*>(&view))
            return found;
        for (const auto& child : view.children()) {
            if (auto* found = search<V>(*child))
                return found;
        }
        return nullptr;
    }

protected:
    explicit OpenBook(const BookSize& size = { .pages = 12, .items = 16, .links = 24, .files = 4 })
    {
        useFolders(_folder.path());
        writeBook(path("book"), size);
    }
    ~OpenBook() override
    {
        books::Logger::dispose();
        books::PathUtil::dispose();
    }

    void SetUp() override { open(); }
    void TearDown() override { close(); }

    void open()
    {
        showShelf();
        openFromShelf(*host);
    }

    void showShelf()
    {
        if (!QFile::exists(path("book.zarn")))
            packFolder(path("book"), "book");
        host = tests::showShelf(*stage, _folder.path());
    }

    // What the user has made is saved.
    void close()
    {
        if (host)
            host->stopReader();
        stage->content().removeChildren();
        host.reset();
    }

    runtime::View& engine() { return *host->bookManager(); }
    QString path(const QString& name) const { return _folder.filePath(name); }

    template <class V>
    static V& the(runtime::View& above)
    {
        auto* found = search<V>(above);
        if (!found)
            throw std::runtime_error("it isn't there");
        return *found;
    }

private:
    QTemporaryDir _folder;

protected:
    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create();
    std::shared_ptr<reader::BookApp> host;
};

} // namespace tests
