/*
 * Declares a component that joins a skinnable button and label to a list inside a callout. The
 * skin provides the two parts, while the component itself creates the menu and its list.
 */
#pragma once

#include "ChapterRow.h"

#include "runtime/components/Button.h"
#include "runtime/components/List.h"
#include "runtime/popups/Callout.h"

// Shows the chapter that is open. A press on its button offers the others in a menu.
class ChapterPicker : public runtime::Component {
public:
    // Sent from choose() alone; setCurrent() changes the chapter without it.
    static inline const runtime::EventType Chosen = "chapterChosen"; // by the user

    runtime::SkinPart<runtime::Button> menuButton{ *this, "menuButton", runtime::Need::Required };
    runtime::SkinPart<runtime::Label> pageLabel{ *this, "pageLabel" };

    ChapterPicker();
    QStringList styleClasses() const override { return { "ChapterPicker" }; }

    void setChapters(std::vector<Chapter> chapters);
    int current() const { return _current; }
    void setCurrent(int index);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;

private:
    void openMenu();
    void choose();

    std::vector<Chapter> _chapters;
    int _current = 0;
    // Must stay declared before _list, which is made inside this menu's content while the members
    // are initialised in order.
    std::shared_ptr<runtime::Callout> _menu = std::make_shared<runtime::Callout>();
    std::shared_ptr<runtime::List> _list = _menu->content().make<runtime::List>();
};
