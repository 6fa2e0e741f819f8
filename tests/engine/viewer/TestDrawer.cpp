/*
 * Checks the side panel that holds a list of resources: opening it, reusing its rows, dragging
 * rows out, dropping resources in and removing them. The fixture plays the rest of the
 * application: it answers the requests for learning types and files, and writes the panel's own
 * requests into said as a name followed by JSON. A test gives its rows as JSON to open(), acts on
 * the stage and compares said with the full text it expects. As said isn't emptied by reading,
 * later expectations in a test include earlier requests unless it is cleared.
 */
#include "ViewerTest.h"

#include "engine/events/Answerable.h"
#include "runtime/components/Plate.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/text/RichLabel.h"
#include "runtime/values/Json.h"

#include <QTest>

using namespace runtime;
using Navigation = engine::BookNavigationEvent;

namespace {

class Drawer : public ViewerTest {
protected:
    Drawer()
    {
        root->listen(engine::notice::LearningTypeAssetsRequest, stage.get(), [](Event& question) {
            // Only type 7 has pictures. For another id, such as 8, the callback gets null, which
            // gives the tests a row without a sign.
            const auto type = question.info()["id"] == 7
                ? json::parse(u"{\"assets\":[{\"use\":\"black\",\"filename\":\"b\"},"
                              "{\"use\":\"white\",\"filename\":\"film/white\"}]}")
                : std::nullopt;
            question.info()["callback"].call({ type.value_or(nullptr) });
        });
        // The made-up address contains the path that was asked for, so a test can read from the
        // picture's source which asset was chosen.
        root->listen(Navigation::FILE_REQUEST, stage.get(), [](Event& question) {
            engine::Answerable::askerOf(question).take(
                question.info(), "file:///signs/" + question.info()["path"].toText());
        });
        for (const auto& type : { Navigation::RESOURCES_DRAWER_REQUEST, Navigation::READYTOUSE_ADD_REQUEST,
                 Navigation::READYTOUSE_REMOVE_REQUEST, Navigation::PLAY_RESOURCE_REQUEST })
            mediator().listen(type, stage.get(),
                [this](Event& event) { said << event.type().text() + ' ' + json::write(event.info()); });
    }

    void open(const char* rows)
    {
        // The parsed result is used without a check, so rows has to be valid JSON. The text "null"
        // is valid and gives a null list.
        mediator().setResourceDrawerList(*json::parse(QByteArrayView(rows)));
        mediator().openSidePanel();
        stage->update();
    }
    View& row(int index) { return *drawer().list->rowAt(index); }
    void drag(QPointF from, QPointF to)
    {
        stage->drag(from, to);
        stage->update();
    }
    engine::ResourcesSidePanel& drawer() { return *screen().resourceSidePanel; }

    QStringList said;
};

constexpr auto TwoLinks = R"([{"id":1,"resource_id":11,"title":"Éruption","learning_type_id":7},
    {"id":2,"resource_id":12,"title":"<i>Séisme</i>","learning_type_id":8}])";

} // namespace

TEST_F(Drawer, asksForItsRowsWhenTheUserOpensIt)
{
    auto& button = *drawer().collapseButton;
    EXPECT_TRUE(button.isSelected());
    const auto closed = drawer().width();
    // Opening by code shows the panel but sends no request; further down, only the click that
    // opens it sends one.
    mediator().openSidePanel();
    stage->update();
    EXPECT_FALSE(button.isSelected());
    EXPECT_EQ(drawer().width() - closed, 300);
    click(button);
    EXPECT_EQ(drawer().width(), closed);
    EXPECT_EQ(said, QStringList());
    click(button);
    EXPECT_EQ(said, QStringList("RESOURCES_DRAWER_REQUEST null"));
}

TEST_F(Drawer, rowThatIsUsedAgainShowsNothingOfItsLastItem)
{
    const auto signOf = [this](int index) {
        return dynamic_cast<PictureView&>(*row(index).find("img")).source().toText();
    };
    const auto titleOf = [this](int index) {
        return dynamic_cast<RichLabel&>(*row(index).find("lbl")).text().text();
    };
    open(TwoLinks);
    EXPECT_EQ(signOf(0), "file:///signs/film/white");
    EXPECT_EQ(signOf(1), "");
    // The title came with <i> tags; they are read as markup and are not part of the text.
    EXPECT_EQ(titleOf(1), "Séisme");
    // The two items change places, so row 0 goes from type 7 to type 8 and also loses its title.
    // Its old sign and text must both vanish, while row 1 gains the sign.
    open(R"([{"id":2,"resource_id":12,"learning_type_id":8},{"id":1,"title":"A","learning_type_id":7}])");
    EXPECT_EQ(signOf(0), "");
    EXPECT_EQ(titleOf(0), "");
    EXPECT_EQ(signOf(1), "file:///signs/film/white");
}

TEST_F(Drawer, rowIsOpenedByTwoTapsAndTakenAwayByOne)
{
    open(R"([{"id":1,"resource_id":11}])");
    // The point is worked out once, so both taps fall on exactly the same place. The first alone
    // must send nothing.
    const auto title = row(0).toStage(row(0).box().center());
    stage->click(title);
    EXPECT_EQ(said, QStringList());
    stage->click(title);
    EXPECT_EQ(said, QStringList(R"(PLAY_RESOURCE_REQUEST {"id":1,"resource_id":11})"));

    said.clear();
    auto& remove = *row(0).find("deleteButton");
    stage->click(remove);
    EXPECT_EQ(said, QStringList(R"(READYTOUSE_REMOVE_REQUEST {"items":[{"id":1,"resource_id":11}]})"));
    // A second press on the same spot must not pass for the double tap that opens the row.
    stage->click(remove);
    EXPECT_EQ(said.filter("PLAY").size(), 0);
}

TEST_F(Drawer, aFingerDragsARowOutSidewaysAndScrollsUpAndDown)
{
    // This listener's higher priority lets it answer before the one in the constructor, and
    // stopping the event keeps that one from answering too. It gives real SVG bytes, so that the
    // signs get a picture that can be waited for.
    root->listen(Navigation::FILE_REQUEST, stage.get(),
        [](Event& question) {
            question.stopImmediatePropagation();
            engine::Answerable::askerOf(question).take(question.info(),
                QByteArray(R"(<svg xmlns="http://www.w3.org/2000/svg" width="36" height="36"/>)"));
        },
        { .priority = 1 });
    int dragged = 0;
    drawer().listen(runtime::drag::End, stage.get(), [&] { ++dragged; });
    const auto& list = *drawer().list;
    const struct {
        int rows;
        const char* from;
        QPointF way;
        // With 30 rows the main direction decides: 200 sideways against 60 down drags, 60 against
        // 200 up scrolls. A movement that starts on the delete button does neither. With 2 rows
        // the list can't scroll, so even a mostly vertical movement drags the row.
        bool drags, scrolls;
    } cases[] = {
        { 30, "lbl", { -200, 60 }, true, false }, { 30, "img", { -60, -200 }, false, true },
        { 30, "deleteButton", { -200, 0 }, false, false },
        { 2, "lbl", { -60, 200 }, true, false }, // there is nothing to scroll
    };
    for (const auto& [rows, from, way, drags, scrolls] : cases) {
        const QString link = R"({"id":1,"resource_id":11,"title":"Éruption","learning_type_id":7})";
        open(('[' + QStringList(rows, link).join(',') + ']').toUtf8());
        const auto& sign = dynamic_cast<PictureView&>(*row(1).find("img"));
        // The picture may arrive later than the row, and the second case starts its movement on
        // it.
        ASSERT_TRUE(QTest::qWaitFor([&] { return sign.picture() != nullptr; }));
        const auto start = row(1).find(from)->stageBox().center();
        drag(start, start + way);
        // The count is compared with a bool, so a drag must end exactly once where one is
        // expected. The exchange sets it back to 0 for the next case.
        EXPECT_EQ(std::exchange(dragged, 0), drags) << rows << from;
        EXPECT_EQ(list.scroller().position().y() > 0, scrolls) << rows << from;
        // Back to the top, or the position left by the second case would count as scrolling in the
        // third.
        list.scroller().scrollTo({});
    }
    EXPECT_EQ(said, QStringList());
}

TEST_F(Drawer, takesWhatItDoesNotHoldYet)
{
    open(TwoLinks);
    // Both are captured by reference and read when the data is asked for, so the test changes what
    // the plate carries by assigning to them between drags. While rows is undefined, the plate
    // also offers a single resource_id.
    Value dragged = 12, rows;
    auto mark = screen().make<Plate>(Qt::white);
    mark->moveTo(100, 100);
    mark->resizeTo(40, 40);
    mark->listen(runtime::drag::Start, stage.get(), [&](Event& start) {
        DragData data;
        if (rows.isUndefined())
            data.set("resource_id", [&] { return dragged; });
        data.set("itemsByIndex", [&] { return rows; });
        static_cast<DragStartEvent&>(start).begin(data, nullptr);
    });
    stage->update();

    const auto place = drawer().list->toStage(drawer().list->box().center());
    // The list holds resources 11 and 12. So 12 is refused, "11" is refused although it is text
    // and not a number, and 13 is the first to be asked for.
    drag({ 120, 120 }, place);
    dragged = "11";
    drag({ 120, 120 }, place);
    EXPECT_EQ(said, QStringList());
    dragged = 13;
    drag({ 120, 120 }, place);
    EXPECT_EQ(said, QStringList(R"(READYTOUSE_ADD_REQUEST {"items":[{"resource_id":13}]})"));

    // With no list at all nothing is held yet, so 12, refused before, is now accepted as the
    // second request.
    open("null");
    dragged = 12;
    drag({ 120, 120 }, place);
    EXPECT_EQ(said.size(), 2);

    // Links, and a resource of the user's, which stays his own.
    open(TwoLinks);
    rows = *json::parse(u"[{\"id\":5,\"resource_id\":14},{\"id\":6,\"resource_id\":11},"
                        "{\"id\":15,\"user_id\":99}]");
    drag({ 120, 120 }, place);
    // Of the three rows, 14 is new and goes in, 11 is already held and is left out, and the user's
    // resource, which has only an id, goes in with that id, 15, as its resource_id.
    EXPECT_EQ(said.last(), R"(READYTOUSE_ADD_REQUEST {"items":[{"resource_id":14},{"resource_id":15}]})");
    // The resource_id must be added to a copy; the value that was dragged stays as it was.
    EXPECT_FALSE(rows.at(2).has("resource_id"));
}

TEST_F(Drawer, offersToFindMoreWhereItIsAskedTo)
{
    int asked = 0;
    drawer().listen(engine::ResourcesSidePanel::NewResource, stage.get(), [&] { ++asked; });
    open(TwoLinks);
    EXPECT_FALSE(drawer().newResourceBtn->isVisible());
    drawer().setOffersNew(true);
    click(*drawer().newResourceBtn);
    EXPECT_EQ(asked, 1);
}
