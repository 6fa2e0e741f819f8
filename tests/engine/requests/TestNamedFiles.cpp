/*
 * Follows files that name other files: descriptors of texts read aloud, web pages, clips, films
 * and sounds. The first fixture scripts the resource and the address of its copied file, so that a
 * test decides which descriptor lies there. The second puts such files into a book and goes the
 * whole way from adding a resource to reading the bytes that are found. In both, a name counts
 * from the folder of its descriptor, and one that leads too far out gives no file.
 */
#include "HostTest.h"
#include "ScriptedHost.h"

#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/BrowserDataRequest.h"
#include "engine/requests/InaDataRequest.h"
#include "engine/requests/KaraokeDataRequest.h"
#include "engine/requests/ResourcesRefRequest.h"
#include "engine/requests/VideoDataRequest.h"
#include "runtime/system/Files.h"

namespace engine {
namespace {

using runtime::Value;

// Files of the book that name others, copied out of the package into a folder.
class NamedFiles : public testing::Test {
protected:
    // The result, without that folder in the addresses.
    template <class R>
    std::string read(const char* content, const QString& answer)
    {
        // A new host for each call, so that no scripted answer is left over from the call before.
        ScriptedHost host;
        const auto row = Value::object({ { "title", "T" }, { "content", content },
            { "assets", parsed(R"([{"use": "launch_file", "filename": "zarn:/clips/a.zip"}])") } });
        host.script("RESOURCE_REQUEST", { runtime::json::write(Value::list({ row })) });
        // Whatever file is asked for, the answer is this address. So the name in the asset above
        // has no bearing on where the descriptor is looked for.
        host.script("FILE_REQUEST", { "file://" + _copies.filePath(answer) });

        // The folder has another name in each run; without it the addresses can be compared with
        // fixed text.
        return host.await<R>().remove("file://" + _copies.path()).toStdString();
    }
    void write(const char* name, const char* text) { runtime::writeFile(_copies.filePath(name), text); }

private:
    // Lives as long as the test and deletes its files at the end.
    QTemporaryDir _copies;
};

TEST_F(NamedFiles, OfATextReadAloud)
{
    // Names count from clips, where the descriptor lies. "../b.xml" is still within the copies and
    // is kept, while "../../a.mp3" leads out of them and loses its entry, though the image beside
    // it stays. An empty element gives no entry, and a damaged descriptor gives null for the
    // whole.
    const std::pair<const char*, const char*> cases[] = {
        { "<k><media>a.mp3</media><captions>../b.xml</captions><image/></k>",
            R"({"title":"T","media_file":"/clips/a.mp3","captions_file":"/clips/../b.xml"})" },
        { "<k><media>../../a.mp3</media><image>c.jpg</image></k>",
            R"({"title":"T","image":"/clips/c.jpg"})" },
        { "<k>", "null" },
    };
    for (const auto& [descriptor, result] : cases) {
        write("clips/data.xml", descriptor);
        EXPECT_EQ(read<KaraokeDataRequest>("", "clips/data.xml"), result);
    }
}

TEST_F(NamedFiles, OfAnArchive)
{
    EXPECT_EQ(read<BrowserDataRequest>(R"({"launch_file": "a/index.html"})", "page"),
        R"({"title":"T","source":"/page/a/index.html"})");
    // Here the answer is the folder of the page itself, so a single step up already leaves it. The
    // title stays and the source is null.
    EXPECT_EQ(read<BrowserDataRequest>(R"({"launch_file": "../index.html"})", "page"),
        R"({"title":"T","source":null})");
    // When the address is that of a descriptor, its src element names the page, and "other.html"
    // from the content is passed over.
    write("page/data.xml", "<page><src>start.html</src></page>");
    EXPECT_EQ(read<BrowserDataRequest>(R"({"launch_file": "other.html"})", "page/data.xml"),
        R"({"title":"T","source":"/page/start.html"})");

    // Has to come before the loop, which writes the metadata that is still missing here.
    EXPECT_EQ(read<InaDataRequest>("", "clip"), "null");
    // The root element decides between video and audio. Without titre_ressource the title "T" of
    // the row is used, and other missing details become empty texts. Without a nom, or with one
    // that leads out of the folder, there is nothing to play and the result is null.
    const struct {
        const char* metadata;
        const char* result;
    } cases[] = {
        { R"(<clip><nom>a.mp4</nom><titre_ressource>C</titre_ressource><logo url="u">l.png</logo></clip>)",
            R"({"title":"T","source":"/clip/a.mp4","media_type":"video","titre":"C","logourl":"u",)"
            R"("logo":"l.png","diffuseur":"","duree":"","date_diffusion":"","en_savoir_plus":""})" },
        { "<audio><nom>a.mp3</nom></audio>",
            R"({"title":"T","source":"/clip/a.mp3","media_type":"audio","titre":"T","logourl":"",)"
            R"("logo":"","diffuseur":"","duree":"","date_diffusion":"","en_savoir_plus":""})" },
        { "<audio><titre>A</titre></audio>", "null" },
        { "<audio><nom>../a.mp3</nom></audio>", "null" },
    };
    for (const auto& [metadata, result] : cases) {
        // Overwrites the metadata of the round before.
        write("clip/metadata.xml", metadata);
        EXPECT_EQ(read<InaDataRequest>("", "clip"), result);
    }
}

// A made book in which files name others that nothing else knows of.
class NamedInABook : public HostTest {
protected:
    NamedInABook()
    {
        // a-1 names two sounds, of which the first counts, and a-2 one in the folder of a-1. a-3
        // leads out of the book, a-4 names nothing, and a-5 has a sound without a descriptor. In
        // b-1 the descriptor says film.mp4, but the file is there only as old_film.mp4, with the
        // same beginning as old_data.xml.
        const std::pair<const char*, const char*> files[] = {
            { "a-1/data.xml", "<s><media>wind.mp3</media><media>rain.mp3</media></s>" },
            { "a-1/wind.mp3", "wind" },
            { "a-1/rain.mp3", "rain" },
            { "a-2/data.xml", "<s><media>../a-1/wind.mp3</media></s>" },
            { "a-3/data.xml", "<s><media>../../../../wind.mp3</media></s>" },
            { "a-4/data.xml", "<s><media/></s>" },
            { "a-5/song.mp3", "song" },
            { "b-1/old_data.xml", "<film><src>film.mp4</src></film>" },
            { "b-1/old_film.mp4", "film" },
        };
        for (const auto& [name, text] : files)
            runtime::writeFile(path("book/ressources/") + name, text);
    }

    // Something that is played from a file of the package. The parameters to play it.
    Value add(const char* name, const char* use = "launch_file")
    {
        // Only the one file is listed as an asset. What its descriptor names has to be found from
        // there.
        const auto asset
            = Value::object({ { "filename", QString("zarn:/ressources/") + name }, { "use", use } });
        const auto id = run<AddResourceRequest>(
            Value::object({ { "resource_type", "audio" }, { "assets", Value::list({ asset }) } }));
        return Value::object({ { "resource_id", id } });
    }
    Value findSound(const char* code)
    {
        // The code is the name of the folder in which the file of the resource lies, such as a-2
        // for a-2/data.xml.
        return run<ResourcesRefRequest>(
            Value::object({ { "resource_ref", code }, { "use", "audio" }, { "player", 7 } }));
    }
    static std::string textAt(const Value& address)
    {
        // Reads the file, so that a test sees whether it really is there and not just an address.
        // "no file" differs from the text of each file above.
        QFile file(runtime::localFile(address.toText()));
        return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "no file";
    }
};

TEST_F(NamedInABook, AFilmOrATextIsThereToBePlayed)
{
    EXPECT_EQ(textAt(run<VideoDataRequest>(add("b-1/old_data.xml"))["source"]), "film");
    // The sound lies in another folder than its descriptor, and no asset mentions it.
    EXPECT_EQ(textAt(run<KaraokeDataRequest>(add("a-2/data.xml"))["media_file"]), "wind");
}

TEST_F(NamedInABook, SoundsAreFoundByTheirCode)
{
    // The sounds have to be in the book before they can be looked for. There is no a-6 among them.
    for (const auto* name :
        { "a-1/data.xml", "a-2/data.xml", "a-3/data.xml", "a-4/data.xml", "a-5/song.mp3" })
        add(name);

    // a-2 comes first, so its sound is found in the folder of a-1 before a-1 itself has been asked
    // for.
    for (const auto* code : { "a-2", "a-1" }) {
        const auto sound = findSound(code);
        // The number of the player is handed back as it was given.
        EXPECT_EQ(sound["player"], 7);
        EXPECT_EQ(textAt(sound["source"]), "wind");
    }
    // A name that leads out, an empty name and an unknown code end alike, with null.
    for (const auto* code : { "a-3", "a-4", "a-6" })
        EXPECT_TRUE(findSound(code).isNull()) << code;
    EXPECT_EQ(textAt(findSound("a-5")["source"]), "song"); // without a descriptor

    // Now several resources share the code a-1. The file with the use "audio" is taken before the
    // one that a descriptor names: "rain" and no longer "wind".
    add("a-1/data.xml");
    add("a-1/rain.mp3", "audio");
    EXPECT_EQ(textAt(findSound("a-1")["source"]), "rain");
}

} // namespace
} // namespace engine
