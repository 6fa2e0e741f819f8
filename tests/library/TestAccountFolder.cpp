/*
 * Checks which folder an account gets for its own files and what happens to files that lie
 * directly in the storage folder from a time when all accounts shared them. Asking for the folder
 * is not a mere query: the call creates it, tightens its permissions and may move the shared files
 * in. The order of the calls within a test is therefore part of what is tested.
 */
#include "library/AccountFolder.h"
#include "library/LibraryTest.h"

#include <QSet>

using namespace library;

namespace {

class AccountFolderTest : public LibraryTest {
protected:
    static QString folderOf(const QString& profil, const QString& uid = {})
    {
        UserVo user;
        user.profil = profil;
        user.uid_user = uid;
        return accountFolder(user);
    }
    static QString pupil(const QString& uid) { return folderOf(UserProxy::PROFIL_ELEVE, uid); }

    // Creates empty files. A name may contain folders, which are made on the way.
    static void put(const QStringList& files, const QString& folder = runtime::storageFolder())
    {
        for (const auto& name : files) {
            const QFileInfo file(folder + '/' + name);
            QDir().mkpath(file.path());
            ASSERT_TRUE(QFile(file.filePath()).open(QIODevice::WriteOnly));
        }
    }
    static QSet<QString> namesIn(const QString& folder)
    {
        const auto names = QDir(folder).entryList(QDir::AllEntries | QDir::NoDotAndDotDot);
        return { names.begin(), names.end() };
    }

    const QStringList work{ "db", "db-journal", "db.damaged1", "res.json", "res.json.damaged2", "links.json",
        "v_classes.json", "userfiles/A/photo.jpg" };
    // What namesIn() reports for the files of work: it lists only the top level, so the photo
    // appears as userfiles.
    const QSet<QString> whole{ "db", "db-journal", "db.damaged1", "res.json", "res.json.damaged2",
        "links.json", "v_classes.json", "userfiles" };
};

TEST_F(AccountFolderTest, EachAccountHasItsOwn)
{
    // The set would merge equal paths, so a size of 4 shows that the same id under another profile
    // leads to another folder.
    const QSet<QString> folders{ pupil("17"), pupil("18"), folderOf(UserProxy::PROFIL_PROF, "17"),
        folderOf(UserProxy::PROFIL_ADMIN) };
    EXPECT_EQ(folders.size(), 4);
    EXPECT_EQ(pupil("17"), pupil("17"));
    for (const auto& folder : folders)
        EXPECT_TRUE(QFileInfo(folder).isDir()) << folder.toStdString();
}

TEST_F(AccountFolderTest, NobodyElseSeesItsNames)
{
    const auto others = QFile::ReadGroup | QFile::ExeGroup | QFile::ReadOther | QFile::ExeOther;
    EXPECT_FALSE(QFileInfo(pupil("17")).permissions() & others);
    // The folder exists already at the next call, which has to take these rights away again.
    QFile::setPermissions(pupil("17"), QFileInfo(pupil("17")).permissions() | others); // as it once was
    EXPECT_FALSE(QFileInfo(pupil("17")).permissions() & others);
}

TEST_F(AccountFolderTest, WhatAllOnceSharedGoesToTheFirstWhoReads)
{
    put(work);
    put({ "databinary/1/datas.binary", "thumb/1.jpg", "store/kova2CurrentUser" });
    // The administrator asks first and takes nothing, so the files are still there for the first
    // pupil.
    EXPECT_EQ(namesIn(folderOf(UserProxy::PROFIL_ADMIN)), QSet<QString>());
    EXPECT_EQ(namesIn(pupil("17")), whole);
    EXPECT_TRUE(QFileInfo::exists(pupil("17") + "/userfiles/A/photo.jpg"));
    EXPECT_EQ(namesIn(pupil("18")), QSet<QString>());
    EXPECT_EQ(
        namesIn(runtime::storageFolder()), QSet<QString>({ "accounts", "databinary", "thumb", "store" }));
}

TEST_F(AccountFolderTest, ASuddenEndDividesNothing)
{
    // Each round plays an end after another number of moves. With moved at 3, the three db files
    // already lie in accounts/new and the other five still in the storage folder.
    for (int moved = 0; moved <= work.size(); ++moved) {
        freshStorage();
        put(work.mid(0, moved), runtime::storageFolder() + "/accounts/new");
        put(work.mid(moved));
        EXPECT_EQ(namesIn(pupil("17")), whole) << moved;
    }
}

TEST_F(AccountFolderTest, IsRefusedWhileNotAllCanBeTaken)
{
    put(work);
    put({ "accounts/new/res.json" }); // in the way
    // The empty path is the refusal. The second pupil gets it too, so the files do not pass to
    // somebody else meanwhile.
    EXPECT_EQ(pupil("17"), "");
    EXPECT_EQ(pupil("18"), "");
}

} // namespace
