#pragma once

#include "engine/dialogs/AlertSheet.h"

namespace engine {

// Says something over the whole of the view it is added to, and catches every press there, until its user
// hears CONFIRM and takes it away.
class CustomAlert : public runtime::View {
public:
    inline static const runtime::EventType CONFIRM = "confirm";

    CustomAlert();

    const QString& text() const { return _sheet->text(); }
    void setText(const QString& text) { _sheet->setText(text); }

private:
    std::shared_ptr<AlertSheet> _sheet;
};

} // namespace engine
