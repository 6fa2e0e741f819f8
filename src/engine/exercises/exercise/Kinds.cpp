#include "engine/exercises/exercise/Kinds.h"

namespace engine::kinds {
namespace {

struct Make {
    std::shared_ptr<IActivity> operator()(FillContent) const { return nullptr; }
    std::shared_ptr<IActivity> operator()(QcmContent) const { return nullptr; }
    std::shared_ptr<IActivity> operator()(DropdownContent) const { return nullptr; }
};

} // namespace

std::shared_ptr<IActivity> makeActivity(ActivityContent content)
{
    return std::visit(Make(), std::move(content));
}

std::shared_ptr<PlacedText> makeLayout(const runtime::XmlNode&, PlacedText::RoomFor)
{
    return nullptr;
}

std::shared_ptr<PlacedText> makeHtml(const QString&, PlacedText::RoomFor)
{
    return nullptr;
}

} // namespace engine::kinds
