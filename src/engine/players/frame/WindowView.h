#pragma once

#include "engine/players/base/Player.h"
#include "runtime/components/Label.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/text/RichLabel.h"

namespace engine {

// A window over the page. It keeps what it was given until its skin is there, writes the title and closes;
// each kind says how the rest is shown:
//
//     class FilmView : public WindowView {
//         QStringList styleClasses() const override { return { "FilmView" }; }
//         void showData() override { player->setSource(data()["source"].toText()); }
//         void dispose() override { … } // also when the window leaves the stage by another road
//     };
class WindowView : public PlayerView {
public:
    runtime::SkinPart<runtime::Button> closeButton{ *this, "closeButton", runtime::Need::Required };
    runtime::SkinPart<runtime::RichLabel> titleLabel{ *this, "titleLabel" };
    runtime::SkinPart<runtime::Label> ownerLabel{ *this, "ownerLabel" };
    runtime::SkinPart<runtime::ToggleButton> favoriteButton{ *this, "favoriteButton" }; // of players/sets

    const runtime::Value& data() const { return _data; }
    void setData(const runtime::Value& data) override;
    void setIsFavorite(bool isFavorite) override;
    void setOwner(const QString& name); // of the work that is shown, after the title; empty: the user

protected:
    virtual void showData() = 0; // null data leaves the window empty
    virtual void clickClose(); // says it to the mediator, which takes the window away

    // Classes that override these call them first.
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    void leftStage() override;

private:
    runtime::Value _data;
    bool _dataChanged = false;
    bool _isFavorite = false;
    bool _isFavoriteNew = false; // not on the button yet
};

} // namespace engine
