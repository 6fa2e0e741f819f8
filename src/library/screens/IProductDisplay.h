#pragma once

#include "library/ProductVo.h"

namespace library {

// What draws one product in a list: the screen reads the product from it and tells it how a download goes.
class IProductDisplay {
public:
    virtual ~IProductDisplay() = default;

    virtual std::shared_ptr<ProductVo> product() const = 0;
    virtual bool isDownloading() const = 0;
    virtual void setIsDownloading(bool isDownloading) = 0;
    virtual void setIsDownloaded(bool isDownloaded) = 0;
    virtual void setDownloadProgress(int percent) = 0;
    virtual void refreshBtnVisibility() = 0; // what can be done follows from the flags and the product
};

// What the user asks of a product. Sent by its display, without bubbling.
namespace productEvent {
inline const runtime::EventType DOWNLOAD_PRODUCT = "downloadProduct";
inline const runtime::EventType UPDATE_PRODUCT = "updateProduct";
inline const runtime::EventType REMOVE_PRODUCT = "removeProduct";
inline const runtime::EventType INFO_PRODUCT = "infoProduct";
inline const runtime::EventType READ_PRODUCT = "readProduct";
} // namespace productEvent

} // namespace library
