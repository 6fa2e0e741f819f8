#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/ListRow.h"
#include "runtime/text/RichLabel.h"

namespace engine {

// One bookmark: its page, and a button that takes it away.
class BookmarksItemRenderer : public runtime::ListRow {
public:
    BookmarksItemRenderer();
    void setItem(const runtime::Value& page);

private:
    void write(bool isUnderlined);
    void remove(runtime::Event& press);

    runtime::Value _page;
    std::shared_ptr<runtime::RichLabel> _label = make<runtime::RichLabel>();
    std::shared_ptr<runtime::Button> _deleteButton = make<runtime::Button>();
};

} // namespace engine
