#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"

// A graphite bar with the button and the page. While the menu is open, a line marks the bar.
class ChapterPickerSkin : public runtime::Skin {
    void build() override
    {
        auto bar = make<runtime::Plate>(runtime::theme::Graphite, runtime::theme::Corner);
        bar->fillParent();
        auto line = make<runtime::View>();
        line->setLayout(runtime::row({ .padding = { 8, 6, 16, 6 }, .across = runtime::Align::Center }));
        offer("menuButton", line->make<runtime::Button>("", "bar"));
        offer("pageLabel", line->make<runtime::Label>("", 14, runtime::theme::OnGraphite));

        partIn<runtime::Plate>({ "open" }, "", [](runtime::Plate& mark) {
            mark.setFill(runtime::theme::Accent);
            mark.wish({ .left = 8, .right = 8, .bottom = 0, .height = 3 });
        });
    }
};
