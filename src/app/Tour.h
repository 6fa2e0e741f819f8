#pragma once

#include "runtime/views/Stage.h"

#include <QDir>

#include <functional>

namespace app {

// Drives the running application with real presses and leaves a numbered picture of every screen.
// A step that can't be done throws StepFailed, which ends the tour.
class Tour {
public:
    struct StepFailed : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    using Seconds = std::chrono::duration<double>;

    Tour(runtime::Stage& stage, const QString& folder);

    // Waits until the condition holds, while the application runs on.
    void waitFor(const QString& what, const std::function<bool()>& condition, Seconds most = Seconds(20));
    // The visible view of that name; waits until it is there and can be pressed.
    runtime::View& see(const QString& name);
    bool sees(const QString& name);
    bool canPress(const QString& name); // nothing lies over it
    void press(const QString& name);
    void press(runtime::View& view);
    void pressPage(QPointF point); // of the web, which has no views, at a point of the window
    void drag(runtime::View& view, QPointF by);
    void drag(QPointF from, QPointF to); // on the stage
    void dragTo(const QString& name, const QString& target);
    // Along a way whose points are parts of the view's box: { 1, 1 } is its last corner.
    void draw(const QString& name, const std::vector<QPointF>& way);
    void pinch(const QString& name, double factor); // two fingers about its middle
    void type(const QString& name, const QString& text); // presses the field, then types
    void type(const QString& text) { _stage.type(text); } // into what has the focus
    void back();
    void turn(QSizeF size); // to the other orientation, as a tablet is turned
    void rest(Seconds time);
    QString picture(const QString& title); // once the screen has come to rest; the file
    QString keep(const QString& title, const QImage& picture);

private:
    void follow(const std::vector<QPointF>& way);

    runtime::Stage& _stage;
    QDir _folder;
    int _pictures = 0;
};

} // namespace app
