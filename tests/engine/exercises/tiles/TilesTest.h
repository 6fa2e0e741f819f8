#pragma once

#include "engine/exercises/exercise/Exercise.h"
#include "engine/exercises/format/ExeParser.h"
#include "runtime/views/Stage.h"

#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QStyleHints>

// Exercises that are answered with the finger, in the exercise as it is read from a file.
class TilesTest : public testing::Test {
protected:
    TilesTest()
    {
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(0); // each tap counts, however quick
        exercise->fillParent();
        stage->update();
    }
    void open(const QString& activity, const QString& layout = "<layout><title>Titre</title></layout>",
        const QString& folder = "file:///book/")
    {
        const auto file
            = runtime::XmlNode::parse("<exe>" + layout + activity + "<attempts>0</attempts></exe>");
        auto content = engine::ExeParser(engine::ExerciseDefaults(), folder).parse(file);
        ASSERT_TRUE(content);
        exercise->setContent(std::move(*content));
        exercise->setData(found); // before anything has its place
        stage->update();
    }
    engine::ItemDisplay& tile(const char* id) const { return *exercise->activities().display(id); }
    static QPointF middle(const engine::ItemDisplay& tile) { return tile.toStage(tile.box().center()); }

    void drag(QPointF from, QPointF to)
    {
        stage->drag(from, to);
        stage->update();
    }
    void drag(const char* from, QPointF to) { drag(middle(tile(from)), to); }
    void drag(const char* from, const char* to) { drag(from, middle(tile(to))); }
    void press(const runtime::View& button)
    {
        stage->click(button);
        stage->update();
    }

    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create({ 1024, 768 });
    std::shared_ptr<engine::Exercise> exercise = stage->content().make<engine::Exercise>();
    runtime::Value found; // answers of the exercise that is opened next
};
