/*
 * Stands in for the host around a page viewer. Questions bubble from the viewer and its marks to
 * the stage, where answer replies through the callback they carry, and the loading events are
 * logged by name in events. A test first opens a page and waits until its loading is over, then
 * calls show to put marks on it and get them back. The platform setting is shared by the process,
 * so the destructor puts it back.
 */
#pragma once

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/page/PageButton.h"
#include "engine/viewer/page/PageViewer.h"
#include "runtime/events/Background.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

#include <QTest>

#include <gtest/gtest.h>

// A page viewer in a window of 1000 by 700, and a host that answers what its marks ask.
class PageTest : public testing::Test {
protected:
    using Value = runtime::Value;

    explicit PageTest(bool takesFingers = true)
    {
        // Set before the viewer is made, which is why the viewer is built in this body and not
        // beside its declaration.
        runtime::PlatformInfo::replace(runtime::PlatformInfo{ .hasTouchScreen = takesFingers });
        viewer = stage->content().make<engine::PageViewer>();
        viewer->resizeTo(1000, 700);
        viewer->setConfigData(Value::object({ { "user_id", 99 } }));
        for (const auto* type : { "PAGE_LOADED", "SHOW_LOADING_PROGRESS", "HIDE_LOADING_PROGRESS" })
            stage->listen(
                type, stage.get(), [this](runtime::Event& event) { events << event.type().text(); });
        answer("LEARNING_TYPE_ASSETS_REQUEST", [](const Value&) {
            const auto icon = Value::object({ { "filename", "icon" }, { "use", "black" } });
            const auto own = Value::object({ { "filename", "icon" }, { "use", "white" } });
            return Value::object({ { "assets", Value::list({ icon, own }) } });
        });
        answer("FILE_REQUEST", [](const Value&) { return page(40, 20); });
    }
    ~PageTest() override
    {
        // Background work is finished while the stage and the viewer still exist; members are
        // destroyed after this body.
        runtime::workers().waitForDone();
        runtime::PlatformInfo::replace({});
    }

    void answer(const char* question, std::function<Value(const Value& info)> say)
    {
        // The reply is given within the event. say is copied, as the listener outlives this call.
        stage->listen(question, stage.get(),
            [=](runtime::Event& event) { event.info()["callback"].call({ say(event.info()) }); });
    }

    static QByteArray page(int width, int height, const char* color = "#d00")
    {
        return QString(
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="%1" height="%2"><rect width="%1" height="%2" fill="%3"/></svg>)")
            .arg(width)
            .arg(height)
            .arg(color)
            .toUtf8();
    }
    // A printed spread, in a window that lies sideways.
    static Value spread(const char* color = "#d00")
    {
        // One picture holds both pages, so there is no rightPage. At 1000 by 700 it fills the
        // window: one percent is 10 across and 7 down.
        return Value::object({ { "leftPage", page(1000, 700, color) }, { "pageDisplay", "single" },
            { "userDisplay", "double" } });
    }

    bool waitFor(const QString& event)
    {
        return QTest::qWaitFor([&] { return events.contains(event); });
    }
    bool open(const Value& record)
    {
        // waitFor also finds what was logged earlier, so the end of the page before would satisfy
        // it at once.
        events.clear();
        viewer->setPageData(record);
        return waitFor("HIDE_LOADING_PROGRESS");
    }
    QColor colorAt(double x, double y) { return stage->snapshot().pixelColor(QPointF(x, y).toPoint()); }

    std::vector<engine::PageButton*> show(std::vector<Value> rows)
    {
        viewer->setPageButtonData(Value::list(std::move(rows)));
        stage->update();
        std::vector<engine::PageButton*> marks;
        // Marks come in the order of the tree, which need not be that of the rows. The pointers
        // don't own them; the viewer does.
        collect(*viewer, marks);
        return marks;
    }
    static void collect(runtime::View& view, std::vector<engine::PageButton*>& marks)
    {
        for (const auto& child : view.children()) {
            if (auto* mark = dynamic_cast<engine::PageButton*>(child.get()))
                marks.push_back(mark);
            collect(*child, marks);
        }
    }

    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create({ 1000, 700 });
    std::shared_ptr<engine::PageViewer> viewer;
    QStringList events;
};
