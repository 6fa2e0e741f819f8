#include "engine/dialogs/CustomAlert.h"

#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

CustomAlert::CustomAlert()
{
    fill();
    make<Plate>(theme::Dimming)->fill();
    _sheet = make<AlertSheet>();
    auto& ok = _sheet->addButton("OK");
    ok.setName("confirmButton");
    _sheet->closeButton().setName("closeButton");
    for (auto* button : { &ok, &_sheet->closeButton() })
        button->listen(pointer::Click, this, [this](Event&) { dispatch(CONFIRM); });
}

} // namespace engine
