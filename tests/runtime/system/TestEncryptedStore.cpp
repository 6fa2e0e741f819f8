/*
 * Exercises EncryptedStore on a temporary folder, through its own interface and by looking at or
 * altering the files beneath it. A record lies in a file of its own name, next to the file .key,
 * and is readable only with the key of its folder. The tests also cover the order of delayed and
 * direct writes, and records that were damaged or moved.
 */
#include "runtime/system/EncryptedStore.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>
#include <gtest/gtest.h>

#include <future>

using namespace runtime;

namespace {

class EncryptedStoreTest : public testing::Test {
protected:
    QString fileOf(const QString& name) const { return folder.filePath(name); }
    // Gives an empty array when the file cannot be opened, so a missing file looks like an empty
    // one.
    static QByteArray read(const QString& path)
    {
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }
    static void write(const QString& path, const QByteArray& bytes)
    {
        QFile file(path);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    QTemporaryDir folder;
    EncryptedStore store{ folder.path() };
};

TEST_F(EncryptedStoreTest, KeepsRecordsForThisInstallationOnly)
{
    EXPECT_FALSE(store.read("user"));
    ASSERT_TRUE(store.write("user", "my secret"));
    ASSERT_TRUE(store.write("empty", ""));
    EXPECT_EQ(EncryptedStore(folder.path()).read("user"), "my secret");
    EXPECT_EQ(store.read("empty"), "");

    const auto stored = read(fileOf("user"));
    EXPECT_FALSE(stored.contains("secret"));
    store.write("user", "my secret");
    EXPECT_NE(read(fileOf("user")), stored); // not even the same twice
    EXPECT_EQ(QFile::permissions(fileOf(".key")) & (QFile::ReadGroup | QFile::ReadOther), 0);

    const QTemporaryDir other;
    EncryptedStore(other.path()).write("x", "y"); // draws a key
    // The other folder has drawn its own key by now, so the copied record is there but cannot be
    // read with it.
    QFile::copy(fileOf("user"), other.filePath("user"));
    EXPECT_FALSE(EncryptedStore(other.path()).read("user"));

    EXPECT_TRUE(store.remove("user"));
    EXPECT_FALSE(store.read("user"));
    EXPECT_TRUE(store.remove("user"));
}

TEST_F(EncryptedStoreTest, TheLatestRecordCountsWhoeverWritesIt)
{
    std::promise<void> newer;
    // The shared future makes the lambda copyable. It holds the old content back until newer is
    // set, which happens only after "new" was written; a write() that waited for the earlier one
    // would hang here.
    const auto old = [hasNewer = newer.get_future().share()] {
        hasNewer.wait();
        return QByteArray("old");
    };
    QList<bool> done;
    const Owner owner;
    const auto note = [&](bool isWritten) {
        done << isWritten;
    };
    store.writeLater(owner, "list", old, note);
    store.write("list", "new");
    newer.set_value();
    // The overtaken write still reports true, though its content must not replace "new".
    EXPECT_TRUE(QTest::qWaitFor([&] { return done.size() == 1; }));
    EXPECT_EQ(store.read("list"), "new");

    store.writeLater(
        owner, "list", [] { return QByteArray("newest"); }, note);
    EXPECT_TRUE(QTest::qWaitFor([&] { return done.size() == 2; }));
    EXPECT_EQ(store.read("list"), "newest");
    EXPECT_EQ(done, QList<bool>({ true, true }));
}

TEST_F(EncryptedStoreTest, ReadsADamagedRecordAsMissing)
{
    store.write("user", "my secret");
    const auto sound = read(fileOf("user"));
    auto changed = sound;
    // Flips a single bit.
    changed[15] = changed[15] ^ 1;
    // One changed bit, a lost last byte, a stump of five bytes and an empty file must all read as
    // missing.
    for (const auto& damaged : { changed, sound.chopped(1), sound.first(5), QByteArray() }) {
        write(fileOf("user"), damaged);
        EXPECT_FALSE(store.read("user"));
    }

    // The bytes are intact and the key is the right one, so a record must be bound to its name as
    // well.
    write(fileOf("admin"), sound); // under another name
    EXPECT_FALSE(store.read("admin"));
    write(fileOf("user"), sound);
    EXPECT_EQ(store.read("user"), "my secret");
}

} // namespace
