#pragma once

#include "library/ProductVo.h"
#include "library/screens/ViewBase.h"

namespace reader {
class BookApp;
}

namespace library {

// Opens a downloaded book in the reader host. Without a package the library comes back.
class ReaderView : public ViewBase {
public:
    explicit ReaderView(std::shared_ptr<ProductVo> product); // none: nothing to read

private:
    void startReader();
    void exitReader();

    std::shared_ptr<ProductVo> _product;
    std::shared_ptr<reader::BookApp> _reader;
};

} // namespace library
