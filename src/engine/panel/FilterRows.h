#pragma once

#include "engine/panel/Chapters.h"
#include "engine/signs/LearningTypeSign.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Label.h"
#include "runtime/components/ListRow.h"

namespace engine::panel {

// What can be chosen in the lists of the filters, light on dark. A mark stands behind what is chosen.
class FilterRow : public runtime::ListRow {
public:
    static inline const QColor Chosen = runtime::theme::rgb(0xE69345);

protected:
    FilterRow();
    void selectedChanged() override;

    std::shared_ptr<runtime::View> _texts = make<runtime::View>();
    std::shared_ptr<runtime::Label> _label
        = _texts->make<runtime::Label>(QString(), runtime::theme::BodyText, runtime::theme::OnGraphite);

private:
    std::shared_ptr<runtime::Icon> _mark = make<runtime::Icon>("check", 20, Chosen);
};

class ListOriginItemRenderer : public FilterRow {
public:
    void setItem(const QString& origin);
};

// A chapter or a section, below what it lies in: many are called the same.
class FilesTypeItemRenderer : public FilterRow {
public:
    FilesTypeItemRenderer();
    void setItem(const Chapter& chapter);

private:
    std::shared_ptr<runtime::Label> _holder
        = std::make_shared<runtime::Label>(QString(), runtime::theme::SmallText, runtime::theme::Hairline);
};

class TypesItemRenderer : public FilterRow {
public:
    TypesItemRenderer();
    void setItem(const runtime::Value& type);

private:
    std::shared_ptr<LearningTypeSign> _sign = std::make_shared<LearningTypeSign>();
};

} // namespace engine::panel
