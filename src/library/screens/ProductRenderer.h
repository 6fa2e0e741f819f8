#pragma once

#include "library/screens/BitmapButton.h"
#include "library/screens/CoverView.h"
#include "library/screens/IProductDisplay.h"
#include "runtime/components/Label.h"
#include "runtime/components/ListRow.h"
#include "runtime/components/ProgressBar.h"

namespace library {

// What the tiles of the grid and the rows of the list have in common: one product, filled anew whenever
// the list uses them for another one.
class ProductRenderer : public runtime::ListRow, public IProductDisplay {
public:
    void setItem(const std::shared_ptr<ProductVo>& product);

    std::shared_ptr<ProductVo> product() const override { return _product; }
    bool isDownloading() const override { return _isDownloading; }
    void setIsDownloading(bool isDownloading) override;
    void setIsDownloaded(bool isDownloaded) override;
    void setDownloadProgress(int percent) override;

protected:
    ProductRenderer();
    virtual void fill(ProductVo& product) = 0;
    bool isDownloaded() const { return _isDownloaded; }
    bool canBeRemoved() const;

    // A click asks this of the product, and nothing else.
    void asks(runtime::View& control, runtime::EventType what);
    std::shared_ptr<BitmapButton> addControl(runtime::View& parent, const QString& name, const QString& look,
        const QString& label, runtime::EventType what);

    std::shared_ptr<CoverView> _image = std::make_shared<CoverView>();
    std::shared_ptr<runtime::Label> _filesizeLbl;
    std::shared_ptr<runtime::ProgressBar> _progressBar = std::make_shared<runtime::ProgressBar>();
    std::shared_ptr<runtime::Label> _progressLbl;

private:
    std::shared_ptr<ProductVo> _product;
    bool _isDownloading = false;
    bool _isDownloaded = false;
};

} // namespace library
