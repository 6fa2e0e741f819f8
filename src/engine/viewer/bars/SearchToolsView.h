#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/TextInput.h"

namespace engine {

// The page in view, as a field in which another one can be typed, between the buttons that turn the page.
class SearchToolsView : public runtime::Component {
public:
    runtime::SkinPart<runtime::Button> prevPageBtn{ *this, "prevPageBtn" };
    runtime::SkinPart<runtime::Button> nextPageBtn{ *this, "nextPageBtn" };
    runtime::SkinPart<runtime::TextInput> searchInputText{ *this, "searchInputText" };

    QStringList styleClasses() const override { return { "SearchToolsView" }; }
    void setPageLabel(const QString& label);

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    void search();
    void showPageLabel() { searchInputText->setText(_pageLabel); }

    QString _pageLabel;
    bool _isFresh = false; // the field has just been entered
};

} // namespace engine
