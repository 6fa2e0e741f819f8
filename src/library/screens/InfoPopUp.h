#pragma once

#include "library/ProductVo.h"
#include "runtime/popups/Dialog.h"

namespace library {

// What is known about a book: its cover, title, product code and size.
class InfoPopUp : public runtime::Dialog {
public:
    explicit InfoPopUp(const ProductVo& product);
};

} // namespace library
