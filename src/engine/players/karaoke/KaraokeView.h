#pragma once

#include "engine/media/karaoke/KaraokeComponent.h"
#include "engine/players/frame/WindowView.h"

namespace engine {

class KaraokeView : public WindowView {
public:
    runtime::SkinPart<KaraokeComponent> karaokeComp{ *this, "karaokeComp", runtime::Need::Required };

    KaraokeView();
    QStringList styleClasses() const override { return { "KaraokeView" }; }
    void dispose() override;

protected:
    void showData() override { karaokeComp->setData(data()); }
};

} // namespace engine
