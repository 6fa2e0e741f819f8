#pragma once

#include "engine/media/karaoke/KaraokeComponent.h"
#include "engine/players/frame/WindowView.h"

namespace engine {

// A karaoke over the page. On iOS the host's web view plays its films, beside the text.
class KaraokeView : public WindowView {
public:
    runtime::SkinPart<KaraokeComponent> karaokeComp{ *this, "karaokeComp", runtime::Need::Required };
    runtime::SkinPart<runtime::View> videoArea{ *this, "videoArea" }; // for the web view

    KaraokeView();
    QStringList styleClasses() const override { return { "KaraokeView" }; }
    void dispose() override;

protected:
    void showData() override;
    void clickClose() override;

private:
    void playInWebView(const runtime::Value& film);
};

} // namespace engine
