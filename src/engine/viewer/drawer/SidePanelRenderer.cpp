/*
 * Shows one resource as a row of the drawer and turns gestures on it into requests. setItem()
 * stores the link, which dragging, opening and removing later pass on whole. The row changes no
 * list itself: removal is an event, and the row stays until the drawer gets new links.
 */
#include "engine/viewer/drawer/SidePanelRenderer.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/text/TagConverter.h"
#include "engine/viewer/page/DraggedResource.h"
#include "runtime/components/Scroller.h"

using namespace runtime;

namespace engine {

using Navigation = BookNavigationEvent;

SidePanelRenderer::SidePanelRenderer()
{
    setHighlighted(false);
    setPointerPicture(Qt::PointingHandCursor);
    wish({ .minHeight = 56 });
    setLayout(row({ .gap = 12, .padding = { 12, 8, 12, 8 }, .across = Align::Center }));
    _sign->setName("img");
    _sign->wish({ .width = 36, .height = 36 });
    _title->setName("lbl");
    _title->setColor(theme::OnGraphite);
    _title->setTextSize(theme::SmallText);
    _title->setMaxLines(3);
    _title->wish({ .percentWidth = 100 });
    _deleteButton->setName("deleteButton");
    _deleteButton->setSkinName("DeleteBtnSkin");
    _deleteButton->setToolTip("Retirer de la sélection");

    listen(drag::Start, this, &SidePanelRenderer::drag);
    _deleteButton->listen(pointer::Click, this, &SidePanelRenderer::remove);
    // Without this, two quick taps on the delete button would also reach the row's own
    // double-click listener and open the resource that is being removed.
    _deleteButton->listen(pointer::DoubleClick, this, [](Event& click) { click.stopPropagation(); });
    listen(pointer::DoubleClick, this,
        [this] { dispatch(Navigation(Navigation::PLAY_RESOURCE_REQUEST, _link, true)); });
}

void SidePanelRenderer::setItem(const Value& link)
{
    _link = link;
    setName(link["title"].toText());
    // A title whose markup can't be converted gives an empty label, not the raw text.
    _title->setText(TagConverter::getTextFlowFromString(link["title"].toText()).value_or(RichText()));
    _sign->setLearningType(link["learning_type_id"]);
}

// Up and down, a finger scrolls where there is more than fits.
void SidePanelRenderer::drag(DragStartEvent& start)
{
    // The way from the press to the present point tells the direction. Pressed at (100, 100) and
    // now at (104, 112), the slip is (4, 12): 12 >= 4, so it counts as vertical. A tie does, too.
    const auto slip = start.stagePoint() - start.pressPoint();
    // The row has to stand inside a Scroller, as the ancestor is used without a check. When there
    // is nowhere to scroll, a vertical pull drags the resource as well.
    const bool scrolls
        = std::abs(slip.y()) >= std::abs(slip.x()) && !ancestor<Scroller>()->mostPosition().isNull();
    // A drag that begins on the delete button is left alone.
    if (!scrolls && !_deleteButton->contains(start.targetAs<View>()))
        dragResource(start, _link, *_sign);
}

void SidePanelRenderer::remove()
{
    // The single link is wrapped in a list, the same { items } shape that the drawer uses to add.
    dispatch(Navigation(
        Navigation::READYTOUSE_REMOVE_REQUEST, Value::object({ { "items", Value::list({ _link }) } }), true));
}

} // namespace engine
