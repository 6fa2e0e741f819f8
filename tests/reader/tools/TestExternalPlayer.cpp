/*
 * Checks which addresses are handed to other applications, and where the file lies that they are
 * given. Each test runs in a fixture whose HOME is a temporary folder and whose OtherApplications
 * is a Recorder, which notes paths in the shared list instead of starting anything. A test picks a
 * platform with useDevice, calls the player with an address made by file, then compares the list
 * with the path it expects.
 */
#include "reader/tools/DeviceUtil.h"
#include "reader/tools/ExternalPlayer.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"
#include "runtime/system/OtherApplications.h"
#include "runtime/system/PlatformInfo.h"

#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using reader::DeviceUtil;

namespace {

QStringList opened;

struct Recorder : OtherApplications {
    bool open(const QUrl& address) override
    {
        opened << address.toLocalFile();
        return true;
    }
};

// A home of its own, where files are opened by a stand-in.
class ExternalPlayer : public testing::Test {
protected:
    ExternalPlayer()
    {
        // The old value is already in _home, since members are initialized before this body runs.
        qputenv("HOME", home.path().toUtf8());
        OtherApplications::replace(std::make_unique<Recorder>());
        opened.clear();
    }
    ~ExternalPlayer() override
    {
        useDevice({});
        OtherApplications::replace(std::make_unique<OtherApplications>());
        qputenv("HOME", _home);
    }

    // DeviceUtil is dropped with every change of platform, so that nothing it took from the former
    // one lives on. The destructor passes an empty optional to end the pretence.
    void useDevice(std::optional<PlatformInfo> device)
    {
        PlatformInfo::replace(std::move(device));
        DeviceUtil::dispose();
    }
    QString path(const QString& name) const { return home.filePath(name); }
    QString file(const QString& name, const QByteArray& content = "x")
    {
        writeFile(path(name), content);
        return fileAddress(path(name));
    }

    QTemporaryDir home;

private:
    QByteArray _home = qgetenv("HOME");
};

} // namespace

TEST_F(ExternalPlayer, opensACopyWhereTheDeviceLooksForIt)
{
    // The same source ends in a different folder on each system, and on iOS directly in Documents,
    // without tovrinTemp.
    const std::pair<PlatformInfo, const char*> cases[] = {
        { { .system = System::Ios, .systemName = "iPhone OS 7.1 iPad4,1" }, "Documents/fiche 1.pdf" },
        { { .system = System::Android, .systemName = "Linux 3.4.0-1234567" },
            "Desktop/tovrinTemp/fiche 1.pdf" },
        { { .system = System::Linux, .systemName = "Debian" }, "Documents/tovrinTemp/fiche 1.pdf" },
    };
    const auto source = file("book/fiche 1.pdf", "new");
    // The source is made executable so that the check on the copy proves the permission is not
    // carried over.
    QFile::setPermissions(path("book/fiche 1.pdf"), QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    for (const auto& [device, copy] : cases) {
        useDevice(device);
        // An older copy is in the way each time and has to be overwritten.
        file(copy, "old");
        EXPECT_TRUE(reader::externalPlayer::open(source));
        ASSERT_EQ(opened, QStringList(path(copy)));
        QFile file(path(copy));
        EXPECT_TRUE(file.open(QIODevice::ReadOnly) && file.readAll() == "new");
        EXPECT_FALSE(QFileInfo(file).isExecutable());
        opened.clear();
    }

    // The deletion need not be done when the call returns, hence the wait. The iOS copy lies
    // outside tovrinTemp and must survive.
    reader::externalPlayer::deleteCopies();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !QFile::exists(path("Documents/tovrinTemp")); }));
    EXPECT_TRUE(QFile::exists(path("Documents/fiche 1.pdf")));
}

TEST_F(ExternalPlayer, opensNothingThatCouldRun)
{
    // These files exist, so the name alone decides: "page.PY" is refused whatever its case,
    // "carte.pdf.bat" for its last suffix, "sans-nom" for having none.
    for (const auto* name : { "jeu.exe", "menu.desktop", "script.sh", "page.PY", "outil.AppImage",
             "macro.jar", "sans-nom", "carte.pdf.bat", "lien.url", "dessin.svg" })
        EXPECT_FALSE(reader::externalPlayer::open(file(name)));
    EXPECT_FALSE(reader::externalPlayer::open(fileAddress(path("missing.pdf"))));
    reader::externalPlayer::open("https://example.org/fiche.pdf");
    reader::externalPlayer::open({});
    EXPECT_TRUE(opened.isEmpty()) << opened.join(' ').toStdString();
}

TEST_F(ExternalPlayer, keepsAFileThatIsAlreadyInItsPlace)
{
    useDevice(PlatformInfo{ .system = System::Ios });
    // Source and target are the same path here. The 6 bytes of "export" must still be there, so
    // the file was not emptied by being copied onto itself.
    reader::externalPlayer::open(file("Documents/carte.pdf", "export"));
    EXPECT_EQ(opened, QStringList(path("Documents/carte.pdf")));
    EXPECT_EQ(QFileInfo(opened.value(0)).size(), 6);
}

TEST_F(ExternalPlayer, cleansNames)
{
    // The leading dash, the colon, the character that reverses the reading direction, the bar and
    // the line break all go. The inner ".exe" may stay, as the name still ends in ".pdf".
    reader::externalPlayer::open(file(QString::fromUtf8("-x:\u202Efdp.exe|\n.pdf")));
    EXPECT_EQ(opened, QStringList(path("Documents/tovrinTemp/xfdp.exe.pdf")));
}

TEST_F(ExternalPlayer, knowsTheDevice)
{
    struct Case {
        PlatformInfo device;
        const char* type;
        const char* system;
    };
    // "iPhone OS" is shortened to "iOS" with the rest kept, Android loses its version, and Linux
    // counts as "win" while keeping its own system name.
    const Case cases[] = {
        { { .system = System::Ios, .systemName = "iPhone OS 7.1 iPad4,1" }, "iOS", "iOS 7.1 iPad4,1" },
        { { .system = System::Android, .systemName = "Android 13" }, "android", "android" },
        { { .system = System::Mac, .systemName = "macOS 13" }, "mac", "macOS 13" },
        { { .system = System::Linux, .systemName = "Debian 12" }, "win", "Debian 12" },
    };
    for (const auto& [device, type, system] : cases) {
        useDevice(device);
        EXPECT_EQ(DeviceUtil::getInstance().deviceType(), type);
        EXPECT_EQ(DeviceUtil::getInstance().deviceOS(), system);
    }
}
