/*
 * Puts a reader on a stage of 1024 by 768 and records what it says. The constructor adds and lays
 * out the reader, so a test starts with a finished screen. A test then calls log for the events it
 * cares about, and their names and data land in heard and lastInfo as they are sent.
 */
#pragma once

#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookZoomEvent.h"
#include "engine/viewer/tabroReader.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

// The viewer as the core holds it, and what it says to the core.
class ViewerTest : public testing::Test {
protected:
    using Value = runtime::Value;

    ViewerTest()
    {
        root->fillParent();
        // Listens before root is added, so that a notice sent while it is added or laid out is
        // counted too.
        stage->content().listen(
            engine::notice::PageViewerReady, stage.get(), [this](auto&) { readyCount++; });
        stage->content().add(root);
        stage->update();
    }

    engine::BookViewerMediator& mediator() { return *root->mediator(); }
    engine::BookViewerView& screen() { return *mediator().bookViewer(); }
    engine::BottomBarView& bar() { return *screen().bottomBar; }

    void click(runtime::View& view)
    {
        stage->click(view);
        stage->update();
    }

    // "TYPE", "TYPE on" or "TYPE off" for every such event that the sender hears.
    void log(runtime::EventDispatcher& sender, const std::vector<runtime::EventType>& types)
    {
        for (const auto& type : types) {
            sender.listen(type, stage.get(),
                [this](runtime::Event& event) {
                    // Undefined is told apart from false: without a selected entry the name stands
                    // alone, while false gives "TYPE off".
                    const auto selected = event.info()["selected"];
                    heard << event.type().text()
                            + (selected.isUndefined()   ? ""
                                    : selected.toBool() ? " on"
                                                        : " off");
                    lastInfo = event.info();
                },
                { .priority = 1 });
        }
    }

    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create({ 1024, 768 });
    std::shared_ptr<engine::tabroReader> root = std::make_shared<engine::tabroReader>();
    int readyCount = 0;
    QStringList heard;
    Value lastInfo;
};
