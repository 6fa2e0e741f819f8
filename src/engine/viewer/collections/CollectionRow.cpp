/*
 * Shows one row of the collection bar, its picture above its text. setItem picks a file for the
 * picture and load requests it; if the request brings nothing or the picture fails, loadFallback
 * asks once for a general thumbnail. Hovering only changes the glow.
 */
#include "engine/viewer/collections/CollectionRow.h"

#include "books/TitleMarkup.h"
#include "engine/events/FileRequest.h"
#include "runtime/views/InputEvents.h"

using namespace runtime;

namespace engine {
namespace {

const QString Kinds = "Tov_learning_types_"; // a folder for each, by its code
const QString Thumbnail = "/collection_thumb.png";

// The first file of that use; none: undefined.
Value assetFor(const Value& row, const char* use, bool mustBeHere)
{
    for (const auto& asset : row["assets"].items()) {
        if (asset["use"].toText() == use && (!mustBeHere || asset["local_file"].toBool()))
            return asset;
    }
    return {};
}

} // namespace

CollectionRow::CollectionRow()
{
    setHighlighted(false);
    setPointerPicture(Qt::PointingHandCursor);
    setLayout(column({ .gap = 4, .padding = { 4, 8, 4, 4 }, .across = Align::Center }));
    _image->setName("image");
    _image->wish({ .height = 56, .percentWidth = 100 });
    _image->listen(picture::Error, this, &CollectionRow::loadFallback);
    _label->setName("lbl");
    _label->setAlign(Qt::AlignHCenter | Qt::AlignTop);
    _label->setMaxLines(2);
    _label->wish({ .percentWidth = 100, .percentHeight = 100 });
    listen(pointer::RollOver, this, [this] { setPointed(true); });
    listen(pointer::RollOut, this, [this] { setPointed(false); });
}

void CollectionRow::setItem(const Value& row)
{
    // A row may be given another item, so glow, fallback flag and picture of the last one are
    // cleared before the new file is requested.
    setPointed(false);
    _isFallback = false;
    _image->setSource({});
    // "name" marks a kind of resources; a collection has a "title" instead, which goes through
    // titleAsRead.
    const bool isKind = row.has("name");
    _label->setText(isKind ? row["name"].toText() : books::titleAsRead(row["title"].toText()));
    if (isKind) {
        const auto sign = assetFor(row, "black", false)["filename"];
        // With the code 3 this is "Tov_learning_types_3/collection_thumb.png". It is used only if
        // no asset serves as "black".
        const auto instead = Kinds + row["learning_type_code"].toText() + Thumbnail;
        load("path", sign.isUndefined() ? Value(instead) : sign);
    } else if (const auto cover = assetFor(row, "collection_thumb", true); cover.isObject()) {
        load("asset", cover);
    } else {
        load("path", "collection.jpg");
    }
}

void CollectionRow::load(const char* key, const Value& file)
{
    requestFile(*this, key, file, [this](const Value& source) {
        if (source.isNothing())
            loadFallback();
        else
            _image->setSource(source);
    });
}

void CollectionRow::loadFallback()
{
    // The fallback goes through load as well and can fail in turn. The flag is raised before the
    // request, so a second failure ends here instead of asking forever.
    if (!std::exchange(_isFallback, true))
        load("path", Kinds + "collection" + Thumbnail);
}

void CollectionRow::setPointed(bool isPointed)
{
    static const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xFF9C00, 140), .blur = 6 };
    _image->setFilters(isPointed ? Filters{ glow } : Filters());
}

} // namespace engine
