#pragma once

#include "library/ProductVo.h"
#include "library/screens/ViewBase.h"

namespace library {

// A downloaded book.
class ReaderView : public ViewBase {
public:
    explicit ReaderView(const std::shared_ptr<ProductVo>& product);
    bool back() override;
};

} // namespace library
