#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/List.h"

namespace engine {

// The bookmarks of the user: a tap on one opens its page and hides the panel. Presses end here, so that the
// screen can close the panel at any press that it hears.
class BookmarksPanel : public runtime::Component {
public:
    runtime::SkinPart<runtime::List> list{ *this, "list", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> deleteAll{ *this, "deleteAll", runtime::Need::Required };

    BookmarksPanel();
    QStringList styleClasses() const override { return { "BookmarksPanel" }; }

    const runtime::Value& data() const { return _data; }
    void setData(const runtime::Value& pages); // each with its resource_id and title

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override { return _data.size() > 0 ? "normal" : "empty"; }

private:
    void openChosen();
    void removeAll();

    runtime::Value _data;
    bool _isDataNew = false;
};

} // namespace engine
