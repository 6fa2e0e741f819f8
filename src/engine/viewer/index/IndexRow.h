#pragma once

#include "engine/viewer/index/PartControls.h"
#include "engine/viewer/index/SectionPicture.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Label.h"
#include "runtime/components/RowPanel.h"
#include "runtime/text/RichLabel.h"

namespace engine {

struct SectionLook {
    QFont font = runtime::theme::font();
    QSizeF picture{ 0, 0 }; // none: the title stands below those of units
    bool hasCaption = false; // above the title, or in place of a picture that isn't there
    bool isMarked = true; // the title has markup; else the row shows a sign under the mouse, and no line
    QColor ground = runtime::theme::Paper;
};

// One section in the index: its picture, its title, and the page that a tap opens. A section that is a
// download of its own has buttons for that.
class IndexRow : public runtime::ListRow {
public:
    explicit IndexRow(const SectionLook& look);

    const runtime::Value& section() const { return _section; }
    void setSection(const runtime::Value& section);
    bool canOpen() const; // it has pages, and nothing keeps them closed

protected:
    void draw(QPainter& painter) override;
    void layOut(QSizeF size) override;

private:
    void showPicture();
    void showPart();
    void setPointed(bool isPointed);

    const SectionLook& _look;
    runtime::Value _section;
    std::shared_ptr<SectionPicture> _picture; // only if the look has one
    std::shared_ptr<runtime::Label> _caption;
    std::shared_ptr<runtime::RichLabel> _title;
    std::shared_ptr<runtime::Label> _page;
    std::shared_ptr<runtime::Icon> _sign;
    std::shared_ptr<PartControls> _part; // only once it has shown one
};

// What a section says of itself: { skin, label }.
runtime::Value contentOf(const runtime::Value& section);

// Each section with the look that its content names.
runtime::Rows indexRows(std::vector<runtime::Value> sections);

} // namespace engine
