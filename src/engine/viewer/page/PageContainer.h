#pragma once

#include "runtime/pictures/PictureLoader.h"
#include "runtime/pictures/PictureSurface.h"

namespace engine {

// Loads the pages of a record and shows them side by side. "Drawn" comes for every record, also when its
// pages were there already.
class PageContainer : public runtime::PictureSurface {
public:
    static inline const runtime::EventType Complete = "complete"; // its size is known, and what it shows

    PageContainer();

    const runtime::Value& data() const { return _data; }
    void setData(const runtime::Value& record); // another one drops the pages that are still on their way
    bool isComplete() const { return _isComplete; }
    bool isReadable() const { return picture() != nullptr; } // none of the pages: it stays empty
    QSizeF pageSize() const;
    void dispose();

protected:
    void layOut(QSizeF size) override;

private:
    struct Side {
        runtime::PictureLoader loader;
        runtime::Picture::Ptr page; // none: missing, broken or not here yet
        bool isFinished = true;
    };
    void load(Side& side, const runtime::Value& source);
    void finish(Side& side, const runtime::Picture::Ptr& page);
    int places() const;

    runtime::Value _data;
    Side _left, _right;
    bool _isComplete = false;
};

} // namespace engine
