#pragma once

#include "runtime/components/Button.h"

namespace engine {

// The title of the book, the way back to the library and, while there is one, the way back to the page that a
// link has led away from.
class TopBarView : public runtime::Component {
public:
    static inline const runtime::EventType BackHistoryClick = "BACK_HISTORY_CLICK";

    runtime::SkinPart<runtime::Label> titleLabel{ *this, "titleLabel" };
    runtime::SkinPart<runtime::Button> backToLibrary{ *this, "backToLibrary" };
    runtime::SkinPart<runtime::Button> backTopBar{ *this, "backTopBar" };

    TopBarView();
    QStringList styleClasses() const override { return { "TopBarView" }; }

    void setTitle(const QString& title);
    // The pages left, the last one at the end. To be set again after every change of the list.
    const runtime::Value& history() const { return _history; }
    void setHistory(const runtime::Value& pages);
    const QString& historyToolTip() const { return _historyToolTip; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;

private:
    QString _title;
    runtime::Value _history = nullptr;
    QString _historyToolTip;
};

} // namespace engine
