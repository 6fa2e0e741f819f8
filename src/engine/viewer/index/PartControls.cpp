/*
 * Shows the controls of one index section and turns their clicks into requests. setSection() works
 * out what is visible from the section alone. A click goes through ask(), which names this object
 * as "caller", and an answer comes back through setAnswer() into setSection(). Stopping a download
 * and the end of a removal take the same way: the key is dropped from the section and setSection()
 * runs again.
 */
#include "engine/viewer/index/PartControls.h"

#include "engine/events/BookNavigationEvent.h"

using namespace runtime;

namespace engine {

PartControls::PartControls()
{
    setLayout(row({ .gap = 0, .across = Align::Center }));
    _loadButton->setName("btn");
    _loadButton->setSkinName("DownloadPartButtonSkin");
    _loadButton->listen(pointer::Click, this, &PartControls::load);
    _deleteButton->setName("deleteBtn");
    _deleteButton->setSkinName("DeletePartButtonSkin");
    _deleteButton->listen(pointer::Click, this, &PartControls::removeOrStop);
    _deleteLabel->setName("deleteLabel");
}

bool PartControls::isPart(const Value& section)
{
    // A section with a download under way counts as a part even without a "part_id".
    return section["part_id"].isTruthy() || section["downloader"].to<PartDownload>();
}

void PartControls::setSection(const Value& section)
{
    _section = section;
    // The former eraser is let go first, or its end would still call onErased() for a section that
    // is no longer held here.
    if (_eraser)
        _eraser->unlistenAll(this);
    _eraser = section["eraser"].to<EventDispatcher>();
    if (_eraser)
        _eraser->listen(PartDownload::Complete, this, &PartControls::onErased);

    const auto downloader = section["downloader"].to<PartDownload>();
    const bool isMissing = section["downloaded"] == Value(false);
    const bool hasPart = section["part_id"].isTruthy();
    _progress->setDownloader(downloader);
    _loadButton->show(hasPart && isMissing && !downloader);
    // While a download runs this button stays, since removeOrStop() then cancels instead of
    // deleting.
    _deleteButton->show(((hasPart && !isMissing) || downloader) && !_eraser);
    _deleteLabel->show(_eraser != nullptr);
    setEnabled(section["enabled"] != Value(false));
}

void PartControls::load()
{
    ask(BookNavigationEvent::DOWNLOAD_BOOK_PART_REQUEST, _section["missingAssets"]);
}

void PartControls::removeOrStop()
{
    if (const auto downloader = _progress->downloader()) {
        downloader->cancel();
        _section.remove("downloader");
        return setSection(_section);
    }
    _deleteButton->show(false);
    _deleteLabel->show(true);
    ask(BookNavigationEvent::DELETE_BOOK_PART_REQUEST);
}

void PartControls::onErased()
{
    _section.remove("eraser");
    setSection(_section);
    dispatch(BookNavigationEvent(BookNavigationEvent::BOOK_INDEX_DATA_REQUEST, nullptr, true));
}

void PartControls::ask(EventType type, const Value& assets)
{
    auto info = Value::object({ { "id", _section["part_id"] }, { "caller", self<PartControls>() } });
    // Left out when there is no value, as for a removal.
    if (!assets.isUndefined())
        info.set("assets", assets);
    dispatch(BookNavigationEvent(type, info, true));
}

} // namespace engine
