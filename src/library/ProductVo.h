#pragma once

#include "library/Kova2Vo.h"
#include "runtime/events/EventDispatcher.h"

#include <memory>

namespace library {

// One book of a user: what the service says about it, and what of it lies on this device.
class ProductVo : public Kova2Vo, public runtime::EventDispatcher {
public:
    inline static const runtime::EventType PROGRESS_CHANGE = "downloadProgressChange";

    // None for a record that doesn't describe a book.
    static std::shared_ptr<ProductVo> createFromJSon(const runtime::Value& productRecord);
    static std::shared_ptr<ProductVo> createFromValue(const runtime::Value& stored);
    std::shared_ptr<ProductVo> clone() const { return createFromValue(toValue()); }
    runtime::Value toValue() const override;

    // The package on the device. An announced size other than its own counts as an update.
    bool downloaded();
    QString dataBinary() const; // its file, or nothing
    QString packageFile() const; // where it lies or will lie
    bool removeDataBinary(); // false: it is still there
    // Of downloads that ended with the application: nobody sees them, and they may fill the disk.
    static void removeUnfinishedPackages();
    QString filesize() const; // "12 Mo", or nothing when nobody knows

    // The address of the cover: a file once it has been fetched, which asking for it starts.
    QString getProductThumb() const;

    void setLastModified(const QString& version);
    // A complete package has come in.
    void takePackage(const QString& version);
    // What the service says now about a product that is known already.
    void takeAnnouncement(const ProductVo& fresh);

    double downloadProgress() const { return _downloadProgress; } // percent; changes are announced
    void setDownloadProgress(double percent);

    QString EAN13; // names the folder of the package
    QString title;
    QString authors;
    QString image; // name of the cover at the cover server, and in the folder of the covers
    QString UIDProduct;
    QString URL;
    QString LastModified; // version of the package on the device
    QString newLastModified; // version last announced
    QString ContentLength;
    QString DataBinaryHeader; // the status line with which the package's address answered the service
    bool isNew = false;
    bool hasUpdate = false;
    bool isDownloading = false;

private:
    double _downloadProgress = 0;
};

} // namespace library
