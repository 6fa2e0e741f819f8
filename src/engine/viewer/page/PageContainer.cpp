/*
 * Loads the left and right page of a record and joins them into one picture. setData() starts both
 * sides, and each ends in finish(), at once or later. The side that finishes last builds the
 * spread, sets it and dispatches Complete, also when neither page could be read.
 */
#include "engine/viewer/page/PageContainer.h"

#include "engine/viewer/page/SpreadPicture.h"

using namespace runtime;

namespace engine {

constexpr QSizeF BlankPage(595, 842);

PageContainer::PageContainer()
{
    keepDrawings(); // somebody leafs back
}

void PageContainer::setData(const Value& record)
{
    _data = record;
    _isComplete = false;
    // Both flags fall before the first load(): a left page that is known at once calls finish()
    // right away, and a right flag left over from the last record would join the spread too early.
    _left.isFinished = _right.isFinished = false;
    load(_left, record["leftPage"]);
    load(_right, record["rightPage"]);
}

// How many pages the paper has room for. Where a file holds a printed spread, it is one of them.
int PageContainer::places() const
{
    return _data["userDisplay"].toText() == "single" || _data["pageDisplay"].toText() == "single" ? 1 : 2;
}

void PageContainer::load(Side& side, const Value& source)
{
    side.loader.cancel();
    if (!source.isTruthy())
        return finish(side, nullptr);
    const auto known
        = side.loader.load(source, [this, &side](const Picture::Ptr& page, const QString& error) {
              if (!page)
                  qWarning("A page can't be read: %s", qPrintable(error));
              finish(side, page);
          });
    if (!known)
        return;
    side.loader.cancel(); // there is nothing to wait for
    finish(side, known);
}

void PageContainer::finish(Side& side, const Picture::Ptr& page)
{
    side.page = page;
    side.isFinished = true;
    // An empty record, as from dispose(), finishes both sides too but must not be announced as
    // complete.
    if (!_left.isFinished || !_right.isFinished || !_data.isObject())
        return;
    const bool isReadable = _left.page || _right.page;
    const auto pages = isReadable ? SpreadPicture::of(_left.page, _right.page, places()) : nullptr;
    if (pages != picture())
        setPicture(nullptr); // whose drawing may still be under way
    setPicture(pages);
    _isComplete = true;
    dispatch(Complete);
}

void PageContainer::layOut(QSizeF size)
{
    PictureSurface::layOut(size);
    // Covers a picture that is already drawn when it is laid out.
    if (_isComplete && isDrawn())
        dispatch(picture::Drawn);
}

void PageContainer::dispose()
{
    setData({});
    setPicture(nullptr);
}

QSizeF PageContainer::pageSize() const
{
    if (picture())
        return picture()->size();
    // Without a picture, two places give 1190 by 842. So does a "pageDisplay" of "single", where
    // one file holds the whole spread; with "userDisplay" alone "single" it is 595 by 842.
    const bool isSpread = places() == 2 || _data["pageDisplay"].toText() == "single";
    return { BlankPage.width() * (isSpread ? 2 : 1), BlankPage.height() };
}

} // namespace engine
