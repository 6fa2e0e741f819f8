#pragma once

#include "engine/players/base/Player.h"
#include "engine/requests/SampleBookTest.h"

namespace engine {

// Windows over the sample book, opened as the engine does it.
template <class Factory>
class WindowTest : public SampleBookTest {
protected:
    void SetUp() override
    {
        SampleBookTest::SetUp();
        ASSERT_TRUE(QTest::qWaitFor([this] { return engine().find("pageViewer"); })); // windows lie above it
        for (const auto& type :
            { BookApplicationEvent::RESOURCE_READY, BookApplicationEvent::RESOURCE_CLOSED })
            engine().listen(type, this->stage.get(), [this, type](runtime::Event& event) {
                heard << type.text();
                if (type == BookApplicationEvent::RESOURCE_CLOSED)
                    closed = event.info()["resource_id"];
            });
        factory.setContainer(engine());
        factory.createMediator();
    }
    void TearDown() override
    {
        factory.dispose();
        SampleBookTest::TearDown();
    }

    void open(Value play)
    {
        heard.clear();
        factory.mediator()->open(play);
        ASSERT_TRUE(QTest::qWaitFor([this] { return !heard.isEmpty(); }));
        stage->update();
    }
    void open(const char* code) { open(Value::object({ { "resource_id", idOf(code) } })); }

    void click(runtime::View& view) // once nothing lies over it: the book itself may still be loading
    {
        const auto middle = view.toStage(view.box().center());
        ASSERT_TRUE(QTest::qWaitFor([&] { return view.contains(stage->viewAt(middle)); }));
        stage->click(view);
    }

    template <class View>
    View& window()
    {
        return dynamic_cast<View&>(*factory.mediator()->view());
    }

    Factory factory;
    QStringList heard; // ready, closed
    Value closed; // the resource that was closed last
};

} // namespace engine
