/*
 * Puts a launch file into a temporary folder, has a scripted host name it, and compares the source
 * that the request answers. The folder name holds an accent and a space, so escaped and plain
 * spellings of one path have to meet.
 */
#include "ScriptedHost.h"

#include "engine/requests/ExternalResourceDataRequest.h"
#include "runtime/system/Files.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace engine {
namespace {

// A film whose launch file names it, copied out of the package as the host does it.
class Source : public testing::Test {
protected:
    // The answer without the folder of the copies.
    std::string sourceFor(const QByteArray& descriptor, const QString& name = "data.xml")
    {
        runtime::writeFile(_copies.filePath("films/été 1/" + name), descriptor);
        const auto address = "file://" + _copies.filePath("films/été 1/" + name);
        ScriptedHost host;
        // Two launch files are on offer, and the second is the one written above. Its address is
        // plain while its filename is percent-encoded.
        host.script("FILE_REQUEST", { "file:///elsewhere/old.mp4", address, "null" });
        host.script("RESOURCE_REQUEST", { R"([{"assets": [{"use": "launch_file", "filename": "old.mp4"},
            {"use": "launch_file", "filename": "zarn:/films/%C3%A9t%C3%A9%201/data.xml"}, {"use": "folder"}]}])" });
        // The temporary folder differs from run to run, so it is cut off before comparing.
        return host.await<ExternalResourceDataRequest>().remove("file://" + _copies.path()).toStdString();
    }

private:
    QTemporaryDir _copies;
};

TEST_F(Source, IsTheLastLaunchFileOrWhatItNames)
{
    EXPECT_EQ(sourceFor("a film", "film.mp4"), R"({"source":"/films/été 1/film.mp4"})");
    EXPECT_EQ(
        sourceFor("<film><src>hd/film 1.mp4</src></film>"), R"({"source":"/films/été 1/hd/film 1.mp4"})");
    // What stands before "data.xml" in the launch file's name goes before the film's name too:
    // "old_data.xml" with "film.mp4" gives "old_film.mp4".
    EXPECT_EQ(sourceFor("<film><src>film.mp4</src></film>", "old_data.xml"),
        R"({"source":"/films/été 1/old_film.mp4"})");
    for (const auto* unusable : { "", "<film>", "<film/>", "<film><src/></film>" })
        EXPECT_EQ(sourceFor(unusable), "null") << unusable;
}

TEST_F(Source, StaysAmongTheFilesOfTheBook)
{
    // The launch file lies two folders deep, so two steps up still end inside and a third leaves.
    // Escaped dots count as dots, and "hd/" with four steps up ends one above the top.
    const std::pair<const char*, bool> names[] = {
        { "../../sons/a.mp3", true },
        { "../../../a.mp3", false },
        { "%2E%2E/%2e%2e/%2E%2E/a.mp3", false },
        { "hd/../../../../etc/passwd", false },
    };
    for (const auto& [name, isInside] : names) {
        const auto source = sourceFor(QByteArray("<film><src>") + name + "</src></film>");
        EXPECT_EQ(source, isInside ? std::string(R"({"source":"/films/été 1/)") + name + "\"}" : "null");
    }
}

} // namespace
} // namespace engine
