/*
 * Puts an AnnotationsBoard on a stage and plays the hand for it. Tests choose a tool on the board,
 * send presses through drag() or the stage, and compare the XML from written() or the pixels from
 * colorAt(). `updates` counts the board's change events from construction on.
 */
#pragma once

#include "engine/board/AnnotationsBoard.h"
#include "runtime/components/Plate.h"
#include "runtime/views/Stage.h"

#include <QTest>

#include <gtest/gtest.h>

namespace engine {

// A board of 800 by 400 pixels over white paper.
class BoardTest : public testing::Test {
protected:
    BoardTest()
    {
        stage->content().make<runtime::Plate>(runtime::theme::Paper)->fillParent();
        stage->content().add(board);
        board->fillParent();
        stage->update();
        board->listen(AnnotationsEvent::ANNOTATIONS_UPDATE, board.get(), [this] { ++updates; });
    }
    void load(const QString& elements)
    {
        board->setAnnotationsData(
            runtime::XmlNode::parse(QString("<root><annotations>%1</annotations></root>").arg(elements)));
        stage->update();
    }
    void drag(std::initializer_list<QPointF> points)
    {
        stage->press(*points.begin());
        // The first point is moved to as well, and the last gets a move and then the release: two
        // points make one press, two moves and one release. The list must not be empty.
        for (const auto& point : points)
            stage->move(point);
        stage->release(*(points.end() - 1));
        stage->update();
    }
    std::string written() const
    {
        return board->annotationsData().toXML()->child(u"annotations")->write().toStdString();
    }
    bool wrote(const char* text) const { return written().find(text) != std::string::npos; }
    QColor colorAt(int x, int y) { return stage->snapshot().pixelColor(x, y); }

    std::shared_ptr<runtime::Stage> stage = runtime::Stage::create({ 800, 400 });
    std::shared_ptr<AnnotationsBoard> board = std::make_shared<AnnotationsBoard>();
    int updates = 0;
};

} // namespace engine
