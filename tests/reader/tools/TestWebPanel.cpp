/*
 * Tests where a web page stands over the stage, when it hides, which addresses it loads and what
 * becomes of its keys. A factory given to WebPage makes the panel create a GreenPage, a plain
 * widget that notes addresses instead of loading them. The tests reach it through the static
 * pointer shown, which is null while no page lives, and compare its geometry, visibility and
 * addresses.
 */
#include "reader/tools/WebPanel.h"

#include "runtime/components/Plate.h"
#include "runtime/popups/Dialog.h"
#include "runtime/system/FileAddress.h"
#include "runtime/views/Stage.h"

#include <QPainter>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using reader::WebPanel;

namespace {

// A page that is green all over.
class GreenPage : public WebPage {
public:
    // The pointer follows one page at a time: the destructor clears it without looking whose it
    // is.
    GreenPage() { shown = this; }
    ~GreenPage() override { shown = nullptr; }
    void load(const QUrl& address) override { addresses << address; }

    static inline GreenPage* shown = nullptr;
    QList<QUrl> addresses;

protected:
    void paintEvent(QPaintEvent*) override { QPainter(this).fillRect(rect(), Qt::green); }
};

class WebPanelTest : public testing::Test {
protected:
    WebPanelTest()
    {
        WebPage::replace([](const WebPage::Accepts&) -> WebPage* { return new GreenPage; });
        stage->openWindow("Test");
        host->fillParent();
        stage->update();
    }
    ~WebPanelTest() override
    {
        // The page goes while the window and its host still stand, and the factory is taken away
        // after that.
        panel.close();
        WebPage::replace(nullptr);
    }

    // Opens a web address at the given place, with no folders of a book allowed.
    void open(std::initializer_list<Value::Entry> place)
    {
        auto info = Value::object(place);
        info.set("source", "https://example.org/");
        panel.open(info, {});
    }
    // The page follows with the next picture of the window.
    bool standsAt(const QRect& area)
    {
        return QTest::qWaitFor([&] { return GreenPage::shown->geometry() == area; });
    }

    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    std::shared_ptr<Plate> host = stage->content().make<Plate>(theme::Paper);
    WebPanel panel{ *host };
};

} // namespace

TEST_F(WebPanelTest, standsWhereTheSenderWantsIt)
{
    open({ { "bottom", 10 }, { "right", 10 }, { "width", 300 }, { "height", 200 } });
    // Measured from the far edges: 1024 - 10 - 300 = 714 and 768 - 10 - 200 = 558. On the smaller
    // stage the same sums give 490 and 390.
    EXPECT_TRUE(standsAt({ 714, 558, 300, 200 }));
    stage->setStageSize({ 800, 600 });
    EXPECT_TRUE(standsAt({ 490, 390, 300, 200 }));

    // A "rect" is counted from the top left, so the new stage size does not move it.
    open({ { "rect", Value::object({ { "x", 30 }, { "y", 40 }, { "width", 200 }, { "height", 100 } }) } });
    stage->setStageSize({ 1024, 768 });
    EXPECT_TRUE(standsAt({ 30, 40, 200, 100 }));

    panel.setScreen(2, 0);
    open({ { "paddingTop", 50 } });
    // Without a size the page fills what the margins leave: 1024 - 2 * 20 = 984 wide, and 768 -
    // 200 - 40 = 528 high.
    EXPECT_TRUE(standsAt({ 20, 200, 984, 528 }));
    panel.setScreen(1, 20);
    open({});
    EXPECT_TRUE(standsAt({ 20, 70, 984, 628 }));
    stage->setStageSize({ 768, 1024 });
    // The margins of 20 at the sides and 70 above and below outlast the turn: 768 - 40 = 728 and
    // 1024 - 140 = 884.
    EXPECT_TRUE(standsAt({ 20, 70, 728, 884 }));
}

TEST_F(WebPanelTest, givesWayToADialogAndIsInEveryPicture)
{
    open({});
    // The host is painted in another colour, so green at this point can come from the page alone.
    const auto hasPage = [&] {
        return host->snapshot().pixelColor(500, 400) == QColor(Qt::green);
    };
    EXPECT_TRUE(hasPage());
    auto dialog = std::make_shared<Dialog>("Quitter ?");
    dialog->open(*host, true);
    EXPECT_FALSE(GreenPage::shown->isVisible());
    // Hidden on the screen, the page must still be part of a snapshot.
    EXPECT_TRUE(hasPage());
    dialog->close();
    EXPECT_TRUE(GreenPage::shown->isVisible());

    panel.close();
    EXPECT_FALSE(GreenPage::shown);
    EXPECT_FALSE(hasPage());

    dialog->open(*host, true);
    open({}); // asked for before the dialog came
    EXPECT_FALSE(GreenPage::shown->isVisible());
    dialog->close();
    EXPECT_TRUE(GreenPage::shown->isVisible());
}

TEST_F(WebPanelTest, opensTheNetAndTheFilesOfTheBookAlone)
{
    QTemporaryDir book, elsewhere;
    const auto page = [](const QTemporaryDir& folder, const QString& name) {
        QFile(folder.filePath(name)).open(QIODevice::WriteOnly);
        return "file://" + folder.filePath(name);
    };
    // By its text a path through this link lies in the book, but it leads to the other folder and
    // must be refused.
    QFile::link(elsewhere.path(), book.filePath("link"));
    const std::pair<QString, bool> cases[] = {
        { "https://example.org/a?b=c#d", true },
        { "http://example.org", true },
        { page(book, "a b%20.html"), true },
        { page(book, "index.html") + "?page=2", true },
        { page(elsewhere, "x.html"), false },
        { "file://" + book.path() + "/link/x.html", false },
        { "file://" + book.path() + "/../" + elsewhere.path().section('/', -1) + "/x.html", false },
        { "file:///etc/passwd", false },
        { "javascript:alert(1)", false },
        { "data:text/html,x", false },
        { "chrome://gpu", false },
        { "", false },
    };
    // Creates the page before the loop, which uses it at once. Refused addresses must leave it
    // alive.
    panel.open(Value::object({ { "source", "https://example.org" } }), { book.path() });
    for (const auto& [address, isOpened] : cases) {
        GreenPage::shown->addresses.clear();
        panel.open(Value::object({ { "source", address } }), { book.path() });
        EXPECT_EQ(GreenPage::shown->addresses.size(), isOpened ? 1 : 0) << address.toStdString();
    }
}

TEST_F(WebPanelTest, leavesTheBackKeyToTheReader)
{
    int backs = 0;
    stage->listen(key::Back, host.get(), [&](Event& event) {
        event.preventDefault();
        ++backs;
    });
    open({});
    // Press and release together count as one step back. The key goes to a child of the page, as
    // it does when something inside the page has the focus.
    for (const auto type : { QEvent::KeyPress, QEvent::KeyRelease }) {
        QWidget child(GreenPage::shown);
        QKeyEvent key(type, Qt::Key_Back, Qt::NoModifier);
        QCoreApplication::sendEvent(&child, &key);
    }
    EXPECT_EQ(backs, 1);
}
