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

template <class Content, class Activity>
struct Kind {
    std::shared_ptr<IActivity> operator()(Content& content) const
    {
        return std::make_shared<Activity>(std::move(content));
    }
};

template <class... All>
struct OneOf : All... {
    using All::operator()...;
};

using Make = OneOf<Kind<FillContent, FillActivity>, // gaps to type in
    Kind<QcmContent, QcmActivity>, // options to tick
    Kind<DropdownContent, DropdownActivity>, // gaps with lists
    Kind<DragContent, DragActivity>, // tiles and their targets
    Kind<MatchContent, MatchActivity>, // tiles to be linked
    Kind<OrderContent, OrderActivity>, // tiles to be put in order
    Kind<MarkerContent, MarkerActivity>>; // words to be marked

} // namespace

std::shared_ptr<IActivity> makeActivity(ActivityContent content)
{
    return std::visit(Make(), content);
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
