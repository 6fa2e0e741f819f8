#include "engine/dialogs/CustomAlert.h"

#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

CustomAlert::CustomAlert()
{
    fillParent();
    make<Plate>(theme::Dimming)->fillParent();
    _sheet = make<AlertSheet>();
    auto& ok = _sheet->addButton("OK");
    ok.setName("confirmButton");
    _sheet->closeButton().setName("closeButton");
    for (auto* button : { &ok, &_sheet->closeButton() })
        button->listen(pointer::Click, this, [this] { dispatch(CONFIRM); });
}

} // namespace engine
