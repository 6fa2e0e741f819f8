#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/ListRow.h"
#include "runtime/pictures/PictureView.h"

namespace engine {

// A collection with its cover, or a kind of resources with its sign.
class CollectionRow : public runtime::ListRow {
public:
    CollectionRow();
    void setItem(const runtime::Value& row);

private:
    void load(const char* key, const runtime::Value& file);
    void loadFallback();
    void setPointed(bool isPointed);

    bool _isFallback = false;
    std::shared_ptr<runtime::PictureView> _image = make<runtime::PictureView>();
    std::shared_ptr<runtime::Label> _label = make<runtime::Label>(QString(), runtime::theme::SmallText);
};

} // namespace engine
