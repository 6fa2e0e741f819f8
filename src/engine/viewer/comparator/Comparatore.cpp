/*
 * Lays pictures and crops out on a board of fixed size. setData makes an Item for each entry and
 * asks for its data; the answer goes to show, which builds a hidden window that reports back
 * through loaded or leaveOut. Once none is awaited, showWhenAllAreThere brings the windows up, in
 * their old arrangement or tiled. Later the buttons lay them out again, and getData writes the
 * present arrangement into copies of the entries. Positions count in units of the board, so layOut
 * can scale it without touching them.
 */
#include "engine/viewer/comparator/Comparatore.h"

#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/comparator/ComparatorLooks.h"
#include "runtime/components/Plate.h"
#include "runtime/system/PlatformInfo.h"

using namespace runtime;

namespace engine {
namespace {

// The board keeps this size in its own units whatever the view measures; PADDING and GAP inside it
// are in the same units.
constexpr double TOTAL_W = 1024;
constexpr double TOTAL_H = 768;
constexpr double PADDING = 20;
constexpr double GAP = 20;
constexpr double BarHeight = 40;
constexpr double ButtonsHeight = 50; // below the board

// The data of a window that shows its whole region again.
Value uncut(const ResizableDisplayArea& window)
{
    auto data = window.data();
    for (const auto* clip : { "topClip", "bottomClip", "leftClip", "rightClip" })
        data.set(clip, 0);
    return data;
}

} // namespace

Comparatore::Comparatore()
    : _scaleFactor(PlatformInfo::current().scaleFactor())
{
    // Comes before addBar and addLayoutButtons, whose buttons refer to these looks by name.
    addComparatorLooks();
    make<Plate>(theme::Backdrop)->fillParent(); // nothing beneath is pressed
    _board = make<View>();
    _board->resizeTo(TOTAL_W, TOTAL_H);
    _board->make<Plate>(theme::Paper, theme::Corner, Border{ theme::Hairline })->fillParent();
    _hint = _board->make<Label>("Faites glisser des images ou des extraits de page\n"
                                "sur le bouton du comparateur, en bas de l’écran.",
        theme::HeadingText, theme::SecondaryText);
    _hint->setMaxLines(0);
    _hint->setAlign(Qt::AlignCenter);
    _hint->wish({ .width = 560 });
    _hint->centerInParent();
    addBar();
    addLayoutButtons();
}

void Comparatore::addBar()
{
    auto bar = make<View>();
    // The bar is scaled as a whole, so layOut has to multiply BarHeight by the same factor to find
    // its lower edge.
    bar->setScale(_scaleFactor);
    bar->wish({ .left = 0, .right = 0, .top = 0 });
    bar->make<Plate>(theme::Graphite)->wish({ .height = BarHeight, .percentWidth = 100 });
    bar->make<Label>("Comparateur", theme::BodyText, theme::OnGraphite)->centerInParent();
    auto back = bar->make<Button>();
    back->setName("backButton");
    back->setSkinName("ComparatorBackButton");
    back->wish({ .left = theme::Step });
    back->listen(pointer::Click, this, [this] { dispatch(Close); });
}

void Comparatore::addLayoutButtons()
{
    auto line = make<View>();
    line->setLayout(row({ .gap = theme::Step }));
    // Centres the line of buttons in the strip that layOut keeps free below the board.
    line->wish({ .bottom = (ButtonsHeight - theme::Touch) / 2, .horizontalCenter = 0 });
    const auto button = [&](const char* look, const char* hint, auto act) {
        auto button = line->make<Button>();
        button->setName(look);
        button->setSkinName(look);
        button->setToolTip(hint);
        button->listen(pointer::Click, this, act);
    };
    button("TileButtonSkin", "En mosaïque", [this] { layOutItems(Layout::Tile); });
    button("VerticalAlignButtonSkin", "L’une sous l’autre", [this] { layOutItems(Layout::Vertical); });
    button("HorizontalAlignButtonSkin", "Côte à côte", [this] { layOutItems(Layout::Horizontal); });
    button("ResetButtonSkin", "Rétablir les images", [this] { resetAll(); });
}

void Comparatore::layOut(QSizeF size)
{
    View::layOut(size);
    const auto top = BarHeight * _scaleFactor;
    const QRectF room(PADDING, top, size.width() - 2 * PADDING, size.height() - top - ButtonsHeight);
    // The smaller ratio lets the whole board fit. A view of 1024 by 768 with a scale factor of 1
    // leaves 984 by 678, so the ratios are about 0.96 and 0.88 and the board takes 0.88.
    const auto scale = std::min(room.width() / TOTAL_W, room.height() / TOTAL_H);
    _board->setScale(scale);
    _board->moveTo(room.center().x() - TOTAL_W * scale / 2, room.center().y() - TOTAL_H * scale / 2);
}

// ---- What is compared

void Comparatore::setData(const Value& list)
{
    // exchange empties _items first. Requests still under way hold only weak pointers to the old
    // items, so their late answers find nothing and are dropped.
    for (const auto& item : std::exchange(_items, {})) {
        if (item->window)
            item->window->removeFromParent();
    }
    for (const auto& entry : list.items())
        _items.push_back(std::make_shared<Item>(Item{ entry }));
    _hint->setVisible(_items.empty());
    // Runs over a copy: should an answer come during the request, leaveOut may erase from _items
    // while this loop is still going.
    for (const auto& item : std::vector(_items))
        ask(item);
}

Value Comparatore::getData() const
{
    auto list = Value::list();
    for (const auto& item : _items) {
        auto entry = item->entry.deepCopy();
        // Before that the window may not exist, and the entry goes back as it came.
        if (item->isLoaded) {
            for (const auto& [key, value] : item->window->arrangement().entries())
                entry.set(key, value);
        }
        list.append(entry);
    }
    return list;
}

void Comparatore::ask(const std::shared_ptr<Item>& item)
{
    engine::ask(*this, BookApplicationEvent::COMPARATOR_ITEM_DATA_REQUEST,
        Value::object({ { "resource_id", item->entry["resource_id"] },
            { "resource_type_id", item->entry["resource_type_id"] } }),
        [this, asked = std::weak_ptr(item)](const Value& answer) {
            const auto item = asked.lock(); // none: it was taken out
            // Only the first answer builds a window. The locked pointer also keeps the item alive
            // while show runs.
            if (item && !item->window)
                show(*item, answer);
        });
}

// A picture comes as its address, a crop as the data of its region.
void Comparatore::show(Item& item, const Value& answer)
{
    auto data = answer.isText() ? Value::object({ { "displayAreaSource", answer } }) : answer.deepCopy();
    // Without a source there is nothing to show, so the item goes before any window is made for
    // it.
    if (!data["displayAreaSource"].isTruthy())
        return leaveOut(item);
    for (const auto& [key, value] : item.entry.entries()) {
        // The saved arrangement overrides the answer, but the keys that say which resource it is
        // stay as answered.
        if (!key.startsWith("resource_"))
            data.set(key, value); // as it was left
    }
    data.set("showDeleteIcon", true);

    auto window = item.window = _board->make<ResizableDisplayArea>();
    window->fillParent();
    // Stays hidden until no item is awaited, so that the windows appear together and in their
    // final places.
    window->setVisible(false);
    window->listen(picture::Complete, this, [this, &item] { loaded(item); });
    window->listen(picture::Error, this, [this, &item] { leaveOut(item); });
    window->listen(pointer::DoubleClick, this, [this, &item] { select(item); });
    window->listen(ResizableDisplayArea::Clear, this, [&item] {
        // Shows the whole region again at initialScale, the scale that layOutItems last stored;
        // the position is left alone.
        auto data = uncut(*item.window);
        data.set("displayAreaScaling", data["initialScale"]);
        item.window->setData(data);
    });
    window->listen(ResizableDisplayArea::Cancel, this, [this, &item, data] {
        leaveOut(item);
        dispatch(BookNavigationEvent(
            BookNavigationEvent::REMOVE_RESOURCE_FROM_COMPARATOR, Value::object({ { "data", data } })));
    });
    // Comes after the listeners, so that a picture which completes or fails at once is still
    // heard.
    window->setData(data);
}

void Comparatore::loaded(Item& item)
{
    // The picture may report completion again. Without this test every report would add another
    // click listener and could lay everything out anew.
    if (std::exchange(item.isLoaded, true))
        return;
    item.window->activateButton->listen(pointer::Click, this, [this, &item] { select(item); });
    showWhenAllAreThere();
}

void Comparatore::leaveOut(Item& item)
{
    // The item must still be in _items when this is called.
    const auto place
        = std::find_if(_items.begin(), _items.end(), [&](const auto& each) { return each.get() == &item; });
    // item is a reference into what the list owns. This pointer keeps it alive after the erase,
    // for the lines below.
    const auto hold = *place;
    _items.erase(place);
    _hint->setVisible(_items.empty());
    if (item.window)
        item.window->removeFromParent();
    // An item that was not loaded may have been the last one awaited, so the others may now be
    // ready. A loaded one held nobody up.
    if (!item.isLoaded)
        showWhenAllAreThere();
}

// As they were left, or side by side when one is new.
void Comparatore::showWhenAllAreThere()
{
    if (!std::all_of(_items.begin(), _items.end(), [](const auto& item) { return item->isLoaded; }))
        return;
    // One entry without a saved scale is enough to tile all of them, since the old places leave no
    // room for a newcomer.
    if (!std::all_of(_items.begin(), _items.end(),
            [](const auto& item) { return item->entry.has("displayAreaScaling"); }))
        return layOutItems(Layout::Tile);
    for (const auto& item : _items) {
        const auto data = item->window->data();
        Value(data).set("initialScale", data["displayAreaScaling"]);
        item->window->setVisible(true);
    }
}

// ---- Where it lies

void Comparatore::layOutItems(Layout layout)
{
    std::vector<Item*> items;
    for (const auto& item : _items) {
        if (item->isLoaded)
            items.push_back(item.get());
    }
    const auto count = int(items.size());
    // Tile puts up to two side by side and uses two columns from three on: 3 items give 2 columns
    // and (3 + 1) / 2 = 2 rows. Horizontal gives every item its own column.
    const auto columns = layout == Layout::Vertical ? 1 : layout == Layout::Tile && count > 2 ? 2 : count;
    // With no items, Tile and Horizontal have 0 columns, and the test avoids a whole-number
    // division by zero. The cell is then never used, as the loop does not run.
    const auto rows = columns ? (count + columns - 1) / columns : 0;
    // Four tiled items get (1024 - 40 - 20) / 2 = 482 by (768 - 40 - 20) / 2 = 354 each.
    const QSizeF cell((TOTAL_W - 2 * PADDING - GAP * (columns - 1)) / columns,
        (TOTAL_H - 2 * PADDING - GAP * (rows - 1)) / rows);

    for (int i = 0; i < count; ++i) {
        auto& window = *items[i]->window;
        const auto box = window.mainContainer->size();
        // A box of 400 by 300 in a cell of 482 by 354 gives min(1.205, 1.18) = 1.18. It becomes
        // 472 by 354, with 5 to spare on the left and right and nothing above or below.
        const auto factor = std::min(cell.width() / box.width(), cell.height() / box.height());
        const auto spare = (cell - box * factor) / 2;
        auto data = window.data();
        // The factor is relative to the box as it is now, so it multiplies the present scale
        // instead of replacing it.
        data.set("displayAreaScaling", data["displayAreaScaling"].toNumber() * factor);
        // Read after the new scale is set, so that Clear returns to the size given by this layout.
        data.set("initialScale", data["displayAreaScaling"]);
        // With those numbers the fourth item, i = 3, lands at 20 + 502 + 5 = 527 across and 20 +
        // 374 = 394 down.
        data.set("containerPosX", PADDING + i % columns * (cell.width() + GAP) + spare.width());
        data.set("containerPosY", PADDING + i / columns * (cell.height() + GAP) + spare.height());
        window.setData(data);
        window.setVisible(true);
    }
}

void Comparatore::select(const Item& item)
{
    // Read before the loop, which switches every window off. Selecting the window being edited
    // thus ends its editing, while selecting another moves the editing there.
    const bool isEdited = item.window->isInteractive();
    for (const auto& each : _items) {
        if (each->window)
            each->window->deactivateMouseInteraction();
    }
    if (!isEdited)
        item.window->activateMouseInteraction();
    item.window->bringToFront();
}

void Comparatore::resetAll()
{
    // The cuts are undone before layOutItems measures the boxes, so that the tiles are fitted to
    // the whole pictures.
    for (const auto& item : _items) {
        if (item->isLoaded)
            item->window->setData(uncut(*item->window));
    }
    layOutItems(Layout::Tile);
}

} // namespace engine
