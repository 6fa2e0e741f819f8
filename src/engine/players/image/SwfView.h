#pragma once

#include "engine/players/frame/WindowView.h"
#include "runtime/web/MovieView.h"

namespace engine {

// One picture or movie of the book. Pictures are shown in their own size, to be scrolled; what comes without
// its kind is fitted into the window.
class SwfView : public WindowView {
public:
    runtime::SkinPart<runtime::MovieView> loader{ *this, "loader", runtime::Need::Required };

    SwfView();
    QStringList styleClasses() const override { return { "SwfView" }; }
    void dispose() override;

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void showData() override;

private:
    void reportError();
};

} // namespace engine
