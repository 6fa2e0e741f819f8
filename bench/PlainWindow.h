#pragma once

#include <QCoreApplication>
#include <QPainter>
#include <QWidget>

#include <functional>

namespace bench {

// A window with nothing between it and its painter: the floor of whatever shows views.
class PlainWindow : public QWidget {
public:
    PlainWindow(QSize size, std::function<void(QPainter&)> paint)
        : _paint(std::move(paint))
    {
        resize(size);
        show();
        QCoreApplication::processEvents();
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        _paint(painter);
    }

private:
    std::function<void(QPainter&)> _paint;
};

} // namespace bench
