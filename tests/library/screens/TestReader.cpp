/*
 * Puts the library's reader screen on a stage with a small packed book and checks what the reader
 * host learns about the user, whose account folder gets the database, and that the library hears
 * when the reader is left. putBook() has to run before read(), because a view without its package
 * leaves at once. Loading goes on after read() returns, so the tests wait for it before they look
 * at anything. The tests that loop take the view off the stage before the next case makes another.
 */
#include "library/AccountFolder.h"
#include "library/ProductVo.h"
#include "library/screens/ReaderView.h"
#include "library/screens/ScreenTest.h"
#include "reader/BookApp.h"

#include "MadeBook.h"

using namespace library;
using runtime::Value;

namespace {

class ReaderScreenTest : public ScreenTest {
protected:
    void SetUp() override { product->EAN13 = "7"; }

    void putBook()
    {
        tests::writeBook(folder.filePath("book"), { .pages = 2, .items = 2, .links = 2 });
        // QFile::rename creates no folders, so the one for the package has to exist first.
        QDir().mkpath(QFileInfo(product->packageFile()).path());
        QFile::rename(tests::packFolder(folder.filePath("book"), "book"), product->packageFile());
    }
    void read()
    {
        screen = stage->content().make<ReaderView>(product);
        // The host is taken to be the first child of the screen's content; with anything else
        // there the cast gives null, and the tests use it unchecked.
        host = std::dynamic_pointer_cast<reader::BookApp>(screen->content().children().front());
        stage->update();
    }

    const Bodies left = hear(NotificationList::BACK_TO_LIBRARY);
    const std::shared_ptr<ProductVo> product = std::make_shared<ProductVo>();
    const std::shared_ptr<runtime::Stage> stage = runtime::Stage::create();
    std::shared_ptr<ReaderView> screen;
    std::shared_ptr<reader::BookApp> host;
};

TEST_F(ReaderScreenTest, TellsTheHostWhoReads)
{
    putBook();
    const auto email
        = Value::object({ { "DatasUser", Value::object({ { "email", "a@b.fr" } }) }, { "IDUSER", 1 } });
    const struct {
        QString profil;
        Value json;
        const char* code;
    } cases[] = {
        { UserProxy::PROFIL_ELEVE, Value::object({ { "IDUSER", 4711 } }), "NDcxMQ==" },
        { UserProxy::PROFIL_PROF, email, "YUBiLmZy" },
        { UserProxy::PROFIL_PROF, Value::object(), "" },
        { UserProxy::PROFIL_ADMIN, Value(), "" },
    };
    for (const auto& [profil, json, code] : cases) {
        facade().currentUser = std::make_shared<UserVo>();
        facade().currentUser->profil = profil;
        facade().currentUser->json = json;
        read();
        ASSERT_TRUE(waitFor([this] { return !host->screen().isLoading(); }));
        stage->update();
        stage->click(*host->find("cover"));
        const auto& session = host->screen().vcView()->sessionData();
        // The fallback "none" differs from the empty code that the last two cases expect, so a
        // missing code can't pass for an empty one.
        EXPECT_EQ(session["user_code"].toText("none"), code) << qPrintable(profil);
        EXPECT_EQ(session["isTeacher"].toBool(), profil != UserProxy::PROFIL_ELEVE);

        // What was heard earlier is dropped, so that the one notification counted below comes from
        // this closing.
        left->clear();
        host->bookManager()->dispatch("CLOSE_READER_CLICK");
        EXPECT_EQ(left->size(), 1u);
        stage->content().removeChildren();
    }
}

TEST_F(ReaderScreenTest, OpensTheBookAmongTheWorkOfItsReader)
{
    putBook();
    const auto pupil = UserVo::createFromJSon(Value::object({ { "UIDUser", "U-1" } }));
    pupil->profil = UserProxy::PROFIL_ELEVE;
    // A copy of the pupil, so that both have the same UIDUser and differ only in their profile.
    const auto teacher = std::make_shared<UserVo>(*pupil);
    teacher->profil = UserProxy::PROFIL_PROF;
    const struct {
        std::shared_ptr<UserVo> current, last, reader;
    } cases[] = { { pupil, nullptr, pupil }, { teacher, nullptr, teacher },
        { UserVo::administrator(), teacher, teacher }, // who looks after the device for a moment
        { UserVo::administrator(), nullptr, UserVo::administrator() } };
    for (const auto& [current, last, reader] : cases) {
        facade().currentUser = current;
        facade().lastConnectedUser = last;
        // The second and third case have the same reader. Without this the database of the second
        // would already be there and prove nothing about the third.
        QFile::remove(accountFolder(*reader) + "/db");
        read();
        ASSERT_TRUE(waitFor([this] { return !host->screen().isLoading(); }));
        EXPECT_TRUE(QFileInfo::exists(accountFolder(*reader) + "/db"));
        stage->content().removeChildren();
    }
}

TEST_F(ReaderScreenTest, LeavesAtOnceWithoutAPackage)
{
    // No putBook() before this: the notification has to be out when read() returns, without any
    // waiting.
    read();
    EXPECT_EQ(left->size(), 1u);
    EXPECT_FALSE(host->screen().isLoading());
}

} // namespace
