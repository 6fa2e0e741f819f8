#include "engine/viewer/drawer/SidePanelRenderer.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/text/TagConverter.h"
#include "engine/viewer/page/DraggedResource.h"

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

    _sign->listen(pointer::Press, this, [](Event& press) { press.stopPropagation(); }); // no scrolling
    _sign->listen(drag::Start, this,
        [this](Event& start) { dragResource(static_cast<DragStartEvent&>(start), _link, *_sign); });
    _deleteButton->listen(pointer::Click, this, &SidePanelRenderer::remove);
    _deleteButton->listen(pointer::DoubleClick, this, [](Event& click) { click.stopPropagation(); });
    listen(pointer::DoubleClick, this,
        [this] { dispatch(Navigation(Navigation::PLAY_RESOURCE_REQUEST, _link, true)); });
}

void SidePanelRenderer::setItem(const Value& link)
{
    _link = link;
    setName(link["title"].toText());
    _title->setText(TagConverter::getTextFlowFromString(link["title"].toText()).value_or(RichText()));
    _sign->setLearningType(link["learning_type_id"]);
}

void SidePanelRenderer::remove()
{
    dispatch(Navigation(
        Navigation::READYTOUSE_REMOVE_REQUEST, Value::object({ { "items", Value::list({ _link }) } }), true));
}

} // namespace engine
