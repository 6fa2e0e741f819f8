/*
 * Adds one item to the book as a row with JSON content and assets. add() sets the common fields
 * and then branches by the type of the item. The describing methods share _content with it, so
 * they have to finish before add() takes that text into the row. Pages must already be in the
 * book, as an item that shows part of one finds it by name.
 */
#include "books/ResourceImport.h"

#include "books/ImportUtil.h"
#include "books/ResourceType.h"

namespace books {

using namespace resourceType;

void ResourceImport::add(const ResourceItem& item)
{
    ResourceRow row;
    row.resource_code = item.id;
    row.title = item.title;
    row.resource_type_id = ImportUtil::getResourceTypeID(item.type);
    row.learning_type_id = ImportUtil::getLearningTypeID(item.icon);
    _content.add("category", item.category);

    // Stays 0 for an item that is no part of a page or names an unknown one; its row is then added
    // without this link.
    qint64 page = 0;
    if (isPartOfPage(item)) {
        describePartOfPage(item, row);
        if (const auto* named = _book.find(item.resource_file))
            page = named->id;
    } else if (item.type == "link") {
        _content.add("url", item.resource_file);
        _content.add("external_browser", true);
    } else if (item.type == "karaoke") {
        describeKaraoke(item, row);
    } else {
        addAsset(row, item.resource_file, "launch_file");
        if (item.type == "zip")
            describeArchive(item, row);
        else if (item.type == "exercise")
            describeExercise(item, row);
    }

    row.content = _content.take();
    const auto id = _book.addNamedResource(std::move(row));
    if (page)
        _book.addLink(page, id);
}

// Zooms and crops show a part of a page, which they name in place of a file. A capture is either a
// picture or, with a window on a page, such a part.
bool ResourceImport::isPartOfPage(const ResourceItem& item) const
{
    if (item.type != "capture")
        return item.type == "zoom" || item.type == "zoom_correct" || item.type == "zoom_edit"
            || item.type == "crop";
    // A capture without a window, or whose file is no page of the book, is treated as a file to
    // launch.
    const auto* named = _book.find(item.resource_file);
    return item.capture_window && named && named->resource_type_id == Page;
}

void ResourceImport::describePartOfPage(const ResourceItem& item, ResourceRow& row)
{
    // An item without a window gets the numbers of a default one.
    const auto window = item.capture_window.value_or(ResourceItem::Window());
    _content.add("x", window.x);
    _content.add("y", window.y);
    _content.add("width", window.width);
    _content.add("height", window.height);
    _content.add("rotation", window.rotation);
    _content.add("resource_file", item.resource_file);
    if (item.type == "zoom_correct")
        _content.add("zoom_correct", true);
    // A crop without a window keeps the type that add() chose.
    if (item.type == "crop" && item.capture_window)
        row.resource_type_id = Crop;

    const auto* page = _book.find(item.resource_file);
    // An untitled part is named after its page: the label "12" gives "Image 12".
    if (page && item.title.isEmpty())
        row.title = "Image " + page->label;
}

void ResourceImport::describeArchive(const ResourceItem& item, ResourceRow& row)
{
    const QString inBrowser = ";out";
    // The front asset is the launch file that add() has just put there, so this must not run
    // before it.
    row.assets.front().compression = "zip";
    // With no launcher named, the row keeps its type and its content gets no launch_file.
    if (item.launcher_file.isEmpty() || item.launcher_file == "null")
        return;

    auto launcher = item.launcher_file;
    // Compared before the suffix is cut off. "index.html;out" gives Browser, the launcher
    // "index.html" and external_browser.
    row.resource_type_id = launcher == "partner" ? Ina : Browser;
    if (launcher.endsWith(inBrowser)) {
        launcher.chop(inBrowser.size());
        _content.add("external_browser", true);
    }
    _content.add("launch_file", launcher);
}

void ResourceImport::describeKaraoke(const ResourceItem& item, ResourceRow& row)
{
    if (item.display == "type1")
        _content.add("display", item.display);
    // The pairs refer to the files in the item instead of copying them.
    const std::pair<const ResourceItem::File&, const char*> files[]
        = { { item.background_image, "image" }, { item.captions_file, "captions" } };
    for (const auto& [file, use] : files) {
        if (file.name.isEmpty())
            continue;
        // The numbers of both files land in the one content object of the row.
        for (const auto& [key, number] : file.numbers)
            _content.add(key, number);
        addAsset(row, file.name, use);
    }
    if (!item.resource_file.isEmpty())
        addAsset(row, item.resource_file, "media");
}

// An exercise needs the files beside its own.
void ResourceImport::describeExercise(const ResourceItem& item, ResourceRow& row)
{
    const auto& file = item.resource_file;
    // "quiz/one/start.xml" gives the folder "quiz/one/", and "quiz\start.xml" gives "quiz/". A
    // path with both kinds of slash adds two folders.
    if (const auto end = file.lastIndexOf('/'); end >= 0)
        addAsset(row, file.left(end + 1), "folder");
    if (const auto end = file.lastIndexOf('\\'); end >= 0)
        addAsset(row, file.left(end) + '/', "folder");
}

void ResourceImport::addAsset(ResourceRow& row, const QString& file, const QString& use)
{
    // The item names its files relative to this folder.
    row.assets.push_back(_book.makeAsset("zarn:/ressources/" + file, use));
}

} // namespace books
