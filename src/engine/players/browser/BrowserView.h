#pragma once

#include "engine/players/frame/WindowView.h"

namespace engine {

// A page of the net or of the book, in the host's web view below the window's bar.
class BrowserView : public WindowView {
public:
    runtime::SkinPart<runtime::Button> browserButton{ *this, "browserButton" };

    BrowserView();
    QStringList styleClasses() const override { return { "BrowserView" }; }
    void setShowPrintButton(bool shows);
    void dispose() override;

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void showData() override;
    QString skinState() const override;

private:
    void openWebView();
    bool isOfTheNet() const;

    bool _showPrintButton = false;
};

} // namespace engine
