#pragma once

#include "runtime/components/List.h"
#include "runtime/components/ToggleGroup.h"
#include "runtime/values/Value.h"

namespace engine {

// The special characters of a book in sets: a tab for each, and below them the characters of one.
class SymbolPanel : public runtime::View {
public:
    static inline const runtime::EventType Insert = "symbolInsert"; // one was tapped; the info is its text

    SymbolPanel();
    void setSets(const runtime::Value& sets); // a list of XML elements
    bool isEmpty() const { return _sets.empty(); }
    void showSet(std::size_t index);

private:
    struct Set {
        QString name;
        int columns = 0;
        QStringList symbols;
    };
    void insert(runtime::PointerEvent& click);

    std::vector<Set> _sets;
    std::size_t _shown = 0;
    std::shared_ptr<runtime::View> _tabs;
    runtime::ToggleGroup _group;
    std::shared_ptr<runtime::List> _grid;
};

} // namespace engine
