#include "engine/exercises/exercise/Kinds.h"

#include "engine/exercises/choice/QcmActivity.h"
#include "engine/exercises/drag/DragActivity.h"
#include "engine/exercises/dropdown/DropdownActivity.h"
#include "engine/exercises/fill/FillActivity.h"
#include "engine/exercises/marker/MarkerActivity.h"
#include "engine/exercises/match/MatchActivity.h"
#include "engine/exercises/order/OrderActivity.h"
#include "engine/exercises/texts/HtmlTextDisplay.h"
#include "engine/exercises/texts/LayoutDisplay.h"

namespace engine::kinds {
namespace {

struct Make {
    std::shared_ptr<IActivity> operator()(FillContent gaps) const
    {
        return std::make_shared<FillActivity>(std::move(gaps));
    }
    std::shared_ptr<IActivity> operator()(QcmContent choices) const
    {
        return std::make_shared<QcmActivity>(std::move(choices));
    }
    std::shared_ptr<IActivity> operator()(DropdownContent gaps) const
    {
        return std::make_shared<DropdownActivity>(std::move(gaps));
    }
    std::shared_ptr<IActivity> operator()(DragContent tiles) const
    {
        return std::make_shared<DragActivity>(std::move(tiles));
    }
    std::shared_ptr<IActivity> operator()(MatchContent tiles) const
    {
        return std::make_shared<MatchActivity>(std::move(tiles));
    }
    std::shared_ptr<IActivity> operator()(OrderContent tiles) const
    {
        return std::make_shared<OrderActivity>(std::move(tiles));
    }
    std::shared_ptr<IActivity> operator()(MarkerContent text) const
    {
        return std::make_shared<MarkerActivity>(std::move(text));
    }
};

} // namespace

std::shared_ptr<IActivity> makeActivity(ActivityContent content)
{
    return std::visit(Make(), std::move(content));
}

std::shared_ptr<PlacedText> makeLayout(const runtime::XmlNode& layout, PlacedText::RoomFor roomFor)
{
    return std::make_shared<LayoutDisplay>(layout, std::move(roomFor));
}

std::shared_ptr<PlacedText> makeHtml(const QString& html, PlacedText::RoomFor roomFor)
{
    return std::make_shared<HtmlTextDisplay>(html, std::move(roomFor));
}

} // namespace engine::kinds
