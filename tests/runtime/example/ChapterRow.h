#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/ListRow.h"

struct Chapter {
    QString title;
    int page;
};

// One chapter in the menu: its title, and its page at the far end.
class ChapterRow : public runtime::ListRow {
public:
    ChapterRow()
    {
        setLayout(runtime::row({ .padding = { 12, 12, 12, 12 } }));
        _title->wish({ .percentWidth = 100 });
    }
    void setItem(const Chapter& chapter)
    {
        _title->setText(chapter.title);
        _page->setText(QString::number(chapter.page));
    }

private:
    std::shared_ptr<runtime::Label> _title = make<runtime::Label>();
    std::shared_ptr<runtime::Label> _page = make<runtime::Label>();
};
