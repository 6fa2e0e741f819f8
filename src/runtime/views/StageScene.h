#pragma once

#include "runtime/views/Fingers.h"

#include <QGraphicsScene>
#include <QGraphicsView>

namespace runtime {

// Hands what Qt reports to the stage, which alone decides who hears it.
class StageScene : public QGraphicsScene {
    Q_OBJECT

public:
    explicit StageScene(Stage& stage);

protected:
    bool event(QEvent* event) override;

private:
    bool mouse(QEvent& event);

    Stage& _stage;
    Fingers _fingers;
    LastTap _lastTap;
    QHash<quint32, QString> _typed; // by the keys that are held: their releases may come without the shift
};

class StageWindow : public QGraphicsView {
    Q_OBJECT

public:
    explicit StageWindow(Stage& stage);

    // The part of the window that a tablet's keyboard covers; empty: there is none. While a field is written
    // in, all that is shown moves up by what the keyboard would cover of it.
    void setKeyboard(const QRectF& keyboard);
    void clearField(); // in each update

protected:
    bool event(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void scrollContentsBy(int, int) override { } // Qt's own way to a far text field

private:
    Stage& _stage;
    QRectF _keyboard;
};

QTransform windowTransform(const Stage& stage); // from places on the stage to those in its window

} // namespace runtime
