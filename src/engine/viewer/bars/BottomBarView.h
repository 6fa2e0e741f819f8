#pragma once

#include "engine/viewer/bars/BookToolsView.h"
#include "engine/viewer/bars/FavoriteButton.h"
#include "engine/viewer/bars/SearchToolsView.h"
#include "engine/viewer/bars/ZoomToolsView.h"

#include <optional>

namespace engine {

// The page field, the tools of the book, the zoom, the bookmark and the index.
class BottomBarView : public runtime::Component {
public:
    runtime::SkinPart<SearchToolsView> searchToolsBar{ *this, "searchToolsBar", runtime::Need::Required };
    runtime::SkinPart<BookToolsView> bookToolsBar{ *this, "bookToolsBar", runtime::Need::Required };
    runtime::SkinPart<ZoomToolsView> zoomToolsBar{ *this, "zoomToolsBar", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> indexBtn{ *this, "indexBtn", runtime::Need::Required };
    runtime::SkinPart<FavoriteButton> favoriteButton{ *this, "favoriteButton" };

    BottomBarView();
    QStringList styleClasses() const override { return { "BottomBarView" }; }

    void setPageLabel(const QString& label); // also in place of what was typed in the field
    void setIsFavorite(bool isFavorite);
    void setIndexOpen(bool isOpen); // then a press beside its button closes it
    void disableTools(); // the modes of the zoom

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;

private:
    void onIndex();

    // What the parts haven't been told yet.
    std::optional<QString> _pageLabel;
    std::optional<bool> _isFavorite;
};

} // namespace engine
