/*
 * Offers special characters in sets, with a tab for each set and a grid for the one shown.
 * setSets() reads the sets from XML and builds the tabs, showSet() fills the grid, and a click
 * there sends the character with Insert. Tabs and _sets share their indices, and _shown tells
 * which set a row belongs to.
 */
#include "engine/board/editor/SymbolPanel.h"

#include "engine/board/editor/EditorLooks.h"
#include "runtime/values/Xml.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double TabHeight = 36;
constexpr int DefaultColumns = 12, MostColumns = 30;

class SymbolRow : public ListRow {
public:
    SymbolRow()
    {
        wish({ .minHeight = theme::Touch });
        _label->setAlign(Qt::AlignCenter);
        _label->fillParent();
    }
    void setItem(const QString& symbol) { _label->setText(symbol); }

private:
    std::shared_ptr<Label> _label = make<Label>(QString(), theme::HeadingText);
};

} // namespace

SymbolPanel::SymbolPanel()
{
    addEditorLooks();
    setLayout(column({ .gap = 0, .across = Align::Stretch }));
    _tabs = make<View>();
    _tabs->setName("tabBar");
    _tabs->setLayout(row({ .gap = 4 }));
    auto paper = make<Plate>(theme::Paper);
    paper->setHeight(2 * theme::Touch);
    _grid = paper->make<List>();
    _grid->setName("setList");
    _grid->fillParent();
    _grid->listen(pointer::Click, this, &SymbolPanel::insert);
}

void SymbolPanel::setSets(const Value& sets)
{
    _sets.clear();
    _tabs->removeChildren();
    for (const auto& value : sets.items()) {
        const auto element = value.toXml();
        if (!element)
            continue;
        Set set{ element->childText(u"name"), element->childText(u"numCols").toInt() };
        // A missing or unreadable number parses to 0 and, like a negative one, gives 12 columns.
        if (set.columns <= 0)
            set.columns = DefaultColumns;
        for (const auto& item : element->elements(u"item"))
            set.symbols << item->childText(u"value");

        auto tab = _tabs->make<ToggleButton>(set.name);
        tab->setSkinName("DravelleRichTextEditorTabBarButtonSkin");
        tab->setHeight(TabHeight);
        // The size is taken before the set is added, so it is the index the set will get. Values
        // that aren't XML add neither a tab nor a set, which keeps the two in step.
        tab->listen(pointer::Click, this, [this, index = _sets.size()] { showSet(index); });
        _group.add(*tab);
        _sets.push_back(std::move(set));
    }
    if (!_sets.empty())
        showSet(0);
}

void SymbolPanel::showSet(std::size_t index)
{
    _shown = index;
    const auto& set = _sets[index];
    _group.select(dynamic_cast<ToggleButton*>(_tabs->children()[index].get()));
    _grid->setItems<SymbolRow>(set.symbols);
    // A set that asks for 40 columns gets 30.
    _grid->setForm({ .across = std::min(set.columns, MostColumns), .gap = 0 });
    _grid->setSelectedIndex(0);
}

void SymbolPanel::insert(PointerEvent& click)
{
    // A click that hits no row sends nothing.
    if (const auto* row = click.targetAs<ListRow>())
        dispatch(Insert, _sets[_shown].symbols.value(row->index()));
}

} // namespace engine
