/*
 * Keeps one web view placed over the stage while its parent is the host. The place is worked out
 * in stage coordinates from the latest info, then converted to the host's; opening, a new screen
 * factor and a stage resize all lead through the same step. Opening needs a host that is already
 * on the stage.
 */
#include "reader/tools/WebPanel.h"

#include "runtime/views/Stage.h"

using namespace runtime;

namespace reader {
namespace {

constexpr double Side = 20;
constexpr double Top = 50;
constexpr double Bars = 120; // above and below

bool hasAll(const Value& info, std::initializer_list<const char*> keys)
{
    return std::all_of(keys.begin(), keys.end(), [&](const char* key) { return info[key].isNumber(); });
}

} // namespace

void WebPanel::setScreen(double curScaleFactor, double paddingTop)
{
    _curScaleFactor = curScaleFactor;
    _paddingTop = paddingTop;
    place();
}

void WebPanel::open(const Value& info, const QStringList& folders)
{
    _info = info;
    if (!_webView) {
        _webView = _host.make<WebView>();
        _host.stage()->listen(view::Resize, this, &WebPanel::place);
    }
    // The folders are set before the page loads, so that they already hold for its first file.
    _webView->setFolders(folders);
    place();
    _webView->load(info["source"].toText());
}

void WebPanel::close()
{
    if (!_webView)
        return;
    _webView->removeFromParent();
    _webView.reset();
}

void WebPanel::place()
{
    // The screen may be set before a page is opened; the values are kept for then.
    if (!_webView || !_host.stage())
        return;
    const auto onStage = area(_host.stage()->size());
    // Undoes the host's own scaling and shift, so the view lands on the intended part of the
    // stage.
    const auto inHost = _host.stageTransform().inverted().mapRect(onStage);
    _webView->moveTo(inHost.topLeft());
    _webView->resizeTo(inHost.size());
}

QRectF WebPanel::area(QSizeF stage) const
{
    if (const auto rect = _info["rect"]; hasAll(rect, { "x", "y", "width", "height" }))
        return { rect["x"].toNumber(), rect["y"].toNumber(), rect["width"].toNumber(),
            rect["height"].toNumber() };

    // Measured from the far edges: on a stage 1000 wide, right 20 and width 300 put the left edge
    // at 680.
    if (hasAll(_info, { "bottom", "right", "width", "height" })) {
        const QSizeF size(_info["width"].toNumber(), _info["height"].toNumber());
        return { { stage.width() - _info["right"].toNumber() - size.width(),
                     stage.height() - _info["bottom"].toNumber() - size.height() },
            size };
    }

    const auto padding = _info["paddingTop"].isNumber() ? _info["paddingTop"].toNumber() : 0;
    return { Side, (Top + padding) * _curScaleFactor + _paddingTop, stage.width() - 2 * Side,
        stage.height() - Bars * _curScaleFactor - _paddingTop };
}

} // namespace reader
