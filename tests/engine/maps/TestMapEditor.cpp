#include "MapTest.h"

namespace engine::maps {
namespace {

using namespace runtime;

TEST_F(MapTest, KeepsWhatWasMade)
{
    newMap();
    addNode(int(Shape::Rectangle), 200, 150);
    addNode(int(Shape::Rhomb), 400, 400);
    stage->click(at(480, 430)); // selected already: its title is typed
    stage->type("Volcans");
    stage->click(at(900, 600));
    stage->click(at(240, 180));
    auto& handle = see("linkDefObj");
    drag(handle.toStage(handle.box().center()), at(480, 430));
    stage->type("cause"); // into the new link

    const auto made = sheet().getData();
    ASSERT_EQ(made.items.size(), 2u);
    EXPECT_EQ(made.items[0].title, "Titre");
    EXPECT_EQ(made.items[1].title, "Volcans");
    EXPECT_EQ(made.items[1].shape, Shape::Rhomb);
    ASSERT_EQ(made.links.size(), 1u);
    EXPECT_EQ(made.links[0].label, "cause");
    EXPECT_EQ(made.links[0].startPoint, QPointF(280, 180));

    press("closeButton");
    press("Nouvelle carte mentale"); // its row in the list
    auto found = sheet().getData();
    EXPECT_GT(found.id.toInt(), 0);
    found.id = made.id;
    EXPECT_EQ(found.getXml()->write().toStdString(), made.getXml()->write().toStdString());
}

} // namespace
} // namespace engine::maps
