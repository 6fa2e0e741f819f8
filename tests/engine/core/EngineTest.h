#pragma once

#include "engine/core/ResourcesMediator.h"
#include "engine/events/BookNavigationEvent.h"
#include "reader/OpenBook.h"

namespace engine {

// The whole engine with an open book, answered by the reader host from its database.
class EngineTest : public tests::OpenBook {
protected:
    using Value = runtime::Value;

    void SetUp() override { open(); }

    void open()
    {
        OpenBook::open();
        waitForPage(1);
    }

    void leave()
    {
        say(notice::CloseReaderClick);
        EXPECT_TRUE(QTest::qWaitFor([&] { return !host->bookManager(); })); // work on its way is waited for
        close();
    }

    ReaderMediator& reader() { return the<ReaderMediator>(engine()); }
    PageViewer& page() { return the<PageViewer>(engine()); }

    // What a tap in the viewer says.
    void say(const runtime::EventType& type, const Value& info = nullptr)
    {
        the<BookViewerView>(engine()).dispatch(BookNavigationEvent(type, info, true));
    }
    bool hasPage()
    {
        const auto* reader = search<ReaderMediator>(engine());
        return reader && reader->controller()->currentPageData().size() > 0;
    }
    void waitForPage(int order)
    {
        const auto isShown = [&] {
            if (!hasPage())
                return false;
            const auto& controller = *reader().controller();
            return controller.getPageTitle(controller.currentPageId()).toInt() == order;
        };
        ASSERT_TRUE(QTest::qWaitFor(isShown)) << "page " << order;
    }
};

} // namespace engine
