#pragma once

#include "runtime/components/Button.h"

namespace library {

// A button of the library's screens: a row of the table of looks, found by its own name.
class BitmapButton : public runtime::Button {
public:
    BitmapButton(const QString& name, const QString& look, const QString& label = {})
        : Button(label)
    {
        setName(name);
        setSkinName(look);
    }
};

} // namespace library
