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

// A small book that the reader host has opened, as the application does it. Views that a test adds to
// engine() ask their questions from there, as the engine's requests do.
class OpenBook : public testing::Test {
protected:
    explicit OpenBook(const BookSize& size = { .pages = 12, .items = 16, .links = 24, .files = 4 })
    {
        qputenv("TESSARO_PROBE_URL", "http://127.0.0.1:1"); // no network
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
        stage->update();
        stage->click(*host->find("cover"));
        if (!host->bookManager())
            throw std::runtime_error("the book doesn't open");
        stage->update();
    }

    // Ends at the shelf, or where the book can't be read.
    void showShelf()
    {
        if (!QFile::exists(package))
            packFolder(path("book"), "book");
        host = stage->content().make<reader::BookApp>();
        host->setZarnFilePath(runtime::fileAddress(package));
        host->setPlayerFilePath(runtime::fileAddress(_folder.path()));
        host->setUserFilePath(runtime::fileAddress(_folder.path()));
        host->setUserID("ZWxldmU=");
        host->startReader();
        if (!QTest::qWaitFor([this] { return !host->screen().isLoading(); }))
            throw std::runtime_error("the loading never ends");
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

private:
    QTemporaryDir _folder;

protected:
    const QString package = path("book.zarn");
    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create();
    std::shared_ptr<reader::BookApp> host;
};

} // namespace tests
