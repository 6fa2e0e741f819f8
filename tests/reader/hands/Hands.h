#pragma once

#include "runtime/views/Stage.h"

#include <map>
#include <random>

namespace tests {

// Somebody who uses whatever stands on the stage, and mostly what he has used least. The same seed does the
// same again, until a film plays: that keeps its own time.
class Hands {
public:
    explicit Hands(unsigned seed);

    void act(runtime::Stage& stage);
    const QString& lastAct() const { return _lastAct; }
    // How often each part of the application was touched, by the classes that a press there goes through.
    const std::map<QString, int>& touched() const { return _touched; }
    bool isStuck() const { return _vainLooks > 20; } // nothing can be pressed any more

    int below(int limit) { return int(_random() % unsigned(limit)); }

private:
    struct Target {
        QPointF point;
        QString kind;
    };

    void likeAnother();
    Target choose();
    void tap();
    void tapTwice();
    void drag();
    void pinch();
    void type();
    void compose();
    void pressKey();
    void scroll();
    void goBack();
    void turn();
    void playSomething();
    void dropSomething();
    runtime::Value someResource();

    runtime::Stage* _stage = nullptr;
    std::mt19937 _random;
    std::map<QString, int> _touched;
    std::map<int, int> _usedKinds; // of resources
    QString _liked; // the window that he stays with for a while
    QString _lastAct;
    int _vainLooks = 0;
};

} // namespace tests
