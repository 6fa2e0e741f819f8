/*
 * Shows one collection at a time and remembers those it was opened from. Both setCollectionData()
 * and goBack() end in show(), which clears the old details, asks for the new ones and dispatches
 * Shown. The resources come from outside through setResourceList(). Whether there are resources
 * and a picture decides the skin state, so both setters invalidate it.
 */
#include "engine/panel/CollectionPlayer.h"

#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/FileRequest.h"
#include "engine/panel/PanelSkins.h"
#include "engine/text/TagConverter.h"

using namespace runtime;

namespace engine::panel {

static RichText styled(const Value& text)
{
    return TagConverter::getTextFlowFromString(text.toText()).value_or(RichText());
}

CollectionPlayer::CollectionPlayer()
{
    addPanelSkins();
}

void CollectionPlayer::partAdded(const PartSlot& part)
{
    if (part == closeButton)
        closeButton->listen(pointer::Click, this, &CollectionPlayer::goBack);
    else if (part == image)
        image->setSource(_picture);
}

QString CollectionPlayer::skinState() const
{
    return QString(_isEmpty ? "empty" : "normal") + (_picture.isNothing() ? "" : "WithImage");
}

void CollectionPlayer::setCollectionData(const Value& collection)
{
    // Opening the same collection again must not put it into the history, or the button would lead
    // back to where one is.
    if (collection["resource_id"].isSameId(_collection["resource_id"]))
        return;
    if (_collection.isObject())
        _history.push_back(_collection);
    show(collection);
}

void CollectionPlayer::goBack()
{
    if (_history.empty())
        return void(dispatch(Close));
    // A copy, because pop_back() destroys the element. It goes to show() directly, as
    // setCollectionData() would push the collection being left.
    const auto last = _history.back();
    _history.pop_back();
    show(last);
}

void CollectionPlayer::show(const Value& collection)
{
    _collection = collection;
    titleLabel->setText(styled(collection["title"]));
    descriptionLabel->setText({});
    setPicture(nullptr);
    loadDetails();
    dispatch(Event(Shown, true, false, collection));
}

void CollectionPlayer::setResourceList(const Value& rows)
{
    _isEmpty = rows.size() == 0;
    collectionList->setResources(rows);
    // The list is the same for each collection and would keep the last one's position.
    collectionList->scroller().scrollTo({ 0, 0 });
    invalidateSkinState();
}

// ---- What the resource itself says

void CollectionPlayer::loadDetails()
{
    ask(*this, BookApplicationEvent::RESOURCE_REQUEST,
        Value::object({ { "resource", _collection["resource_id"] } }), [this](const Value& rows) {
            if (rows.isNothing())
                return;
            descriptionLabel->setText(styled(rows.at(0)["description"]));
            const auto picture = assetOf(rows.at(0), "collection_thumb");
            const auto take = [this](const Value& source) {
                setPicture(source);
            };
            // A collection without a thumbnail of its own gets the common preview picture.
            if (picture.isObject())
                requestFile(*this, "asset", picture, take);
            else
                requestFile(*this, "path", "Tov_learning_types_collection/collection_preview.png", take);
        });
}

void CollectionPlayer::setPicture(const Value& source)
{
    _picture = source;
    if (image)
        image->setSource(source);
    invalidateSkinState();
}

} // namespace engine::panel
