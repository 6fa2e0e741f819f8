#pragma once

#include "runtime/views/View.h"

#include <QPointer>

namespace runtime {

namespace web {
inline const EventType Loaded = "webLoaded"; // a page, or what the engine shows in place of one
}

// Shows a web page. It is live and lies above everything else in the window, whatever the order of the
// views; whoever must cover it shows its still picture meanwhile. Pictures of a view show it in its place.
//
// Opens pages of the net (http and https), and files below the folders that it was given. The web engine is
// loaded with the first page.
class WebView : public View {
public:
    explicit WebView(QStringList folders = {});
    ~WebView() override;

    void load(const QString& address); // nothing happens with any other address
    const QString& address() const { return _address; }

    void setStill(bool isStill); // a picture of the page as it is now, in its place, beneath other views
    bool isStill() const { return !_still.isNull(); }

protected:
    void joinedStage() override;
    void leftStage() override;
    void draw(QPainter& painter) override;
    void drawNative(QPainter& painter) override;

private:
    void follow(); // the place of this view on the stage

    QStringList _folders;
    QString _address;
    QPointer<QWidget> _page; // none before the first address
    QImage _still;
};

} // namespace runtime
