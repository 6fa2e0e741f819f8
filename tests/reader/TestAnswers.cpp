/*
 * Sends the engine's questions from a view inside an open book and checks what comes back. SetUp()
 * opens a new book for each test and puts an Asker below the book manager, where the engine's own
 * requests start. An answer comes either as a property set on the asker, which ask() reads from
 * "data", or through a callback in the question, which call() supplies. The answers are there as
 * soon as the question has been sent, except for a saved file, which has to be waited for.
 */
#include "reader/Asker.h"
#include "reader/OpenBook.h"

#include "runtime/system/Files.h"
#include "runtime/values/Json.h"

using namespace runtime;
using Ask = engine::BookApplicationEvent;

namespace {

class Answers : public tests::OpenBook {
protected:
    void SetUp() override
    {
        // Has to be written before OpenBook::SetUp() packs the folder. The "%de" in the name would
        // also be a valid escape, so a reader that decodes the name once too often doesn't find
        // the file.
        writeFile(path("book/ressources/taux 20%de eau.mp3"), "mer");
        OpenBook::SetUp();
        asker = engine().make<tests::Asker>();
    }

    // The text has to be valid JSON, since the parsed result is dereferenced without a check.
    static Value info(const QString& text) { return *json::parse(QStringView(text)); }

    Value ask(const EventType& question, const QString& text = "null")
    {
        return asker->ask(question, info(text));
    }

    // What the callback gets in place of the asker.
    Value call(const EventType& question, const QString& text)
    {
        // The callback writes into this local variable, so it has to be called before ask()
        // returns. It stays undefined when no answer comes.
        Value called;
        auto question_ = info(text);
        question_.set("callback", Value::Function([&](const Value::Arguments& answer) {
            called = answer.at(0);
            return Value();
        }));
        // Whoever answers by the callback must not set "data" on the asker as well.
        EXPECT_TRUE(asker->ask(question, question_).isUndefined()) << question.text().toStdString();
        return called;
    }

    Value idOf(const QString& code)
    {
        return ask(Ask::GET_RESOURCES, "{\"resource_code\": \"" + code + "\"}").at(0)["id"];
    }

    // Joins one column of the rows with commas, in their order, so that a single comparison covers
    // both the number of rows and their order.
    static QString column(const Value& rows, const char* name)
    {
        QStringList texts;
        for (const auto& row : rows.items())
            texts << row[name].toText("null");
        return texts.join(',');
    }

    std::shared_ptr<tests::Asker> asker;
};

} // namespace

TEST_F(Answers, describeTheOpenBookAnewEachTime)
{
    const auto config = ask(Ask::BOOTSTRAP_DATA_REQUEST);
    EXPECT_EQ(config["user_id"], Value(99));
    EXPECT_EQ(config["book_id"], Value(1));
    EXPECT_EQ(config["book_resource_id"], config["currentBook"]["resource_id"]);
    EXPECT_EQ(config["basePath"], Value(fileAddress(path(""))));
    EXPECT_TRUE(config["dataManager"].to<books::DBManagerV2>());

    // Changes a nested object of the answer. The next answer must still have the old title, so an
    // asker can't alter what the others get.
    config["currentBook"]["book"].set("title_long", "changed");
    EXPECT_EQ(
        ask(Ask::BOOTSTRAP_DATA_REQUEST)["currentBook"]["book"]["title_long"], Value("Un très grand livre"));
}

TEST_F(Answers, readTheBook)
{
    const auto book = ask(Ask::BOOTSTRAP_DATA_REQUEST)["book_resource_id"].toText();
    const auto page = idOf("p0002").toText();

    EXPECT_EQ(column(ask(Ask::RESOURCE_REQUEST, "{\"resource\": " + page + "}").at(0)["assets"], "use"),
        "page_thumb,page_swf");
    EXPECT_EQ(
        call(Ask::RESOURCE_REQUEST, "{\"resource\": " + page + "}").at(0)["resource_code"], Value("p0002"));
    EXPECT_EQ(ask(Ask::SETTING_REQUEST, R"({"type": "pageviewer"})").size(), 1);
    EXPECT_EQ(ask(Ask::RESOURCE_LINKS_REQUEST, "{\"target_id\": [{\"id\": " + page + "}]}").size(), 2);
    EXPECT_EQ(ask(Ask::RESOURCE_REF_REQUEST, R"({"resource_ref": "r1/file"})").size(), 1);

    // The names that the engine gives its filters.
    const auto under = [&](const QString& target, const QString& filters) {
        return ask(Ask::GET_LINKS, "{\"target\": " + target + filters + "}").size();
    };
    // The book was made with 12 pages, and all of them hang below it.
    EXPECT_EQ(under(book, R"(, "resource_type": "page")"), 12);
    // With "user" the same question finds nothing, because the pages aren't the work of the
    // current user.
    EXPECT_EQ(under(book, R"(, "resource_type": "page", "user": "current")"), 0);
    // Leaving out the videos keeps one link of this page, and asking only for the learning type of
    // videos finds one as well.
    EXPECT_EQ(under(page, R"(, "excludeTypes": ["video"])"), 1);
    EXPECT_EQ(under(page, R"(, "learning_types": "Vidéos")"), 1);
}

TEST_F(Answers, knowTheLearningTypes)
{
    EXPECT_EQ(ask(Ask::GET_RESOURCES_TYPES).size(), 19);
    const auto used = ask(Ask::GET_RESOURCES_TYPES, R"({"book_id": [1], "orderCount": true})");
    // Limited to a book, the answer has only some of the 19 types, and its rows carry a count in
    // "cont".
    EXPECT_LT(used.size(), 19);
    EXPECT_TRUE(used.at(0).has("cont"));

    const EventType question = "LEARNING_TYPE_ASSETS_REQUEST";
    // This answer is set as "assetSource" and not as "data", so ask() returns undefined and the
    // test looks into the asker itself. A callback gets the same object directly.
    EXPECT_TRUE(ask(question, R"({"id": 3})").isUndefined());
    EXPECT_EQ(asker->answers["assetSource"]["id"], Value(3));
    EXPECT_EQ(call(question, R"({"id": 3})")["id"], Value(3));
}

TEST_F(Answers, writeWhatTheUserMakes)
{
    const auto page = idOf("p0002").toText();
    // The id is kept as text, because it is put into the JSON of the following questions.
    const auto drawing = ask(
        Ask::ADD_RESOURCE, R"({"resource_type": "graphic_annotation", "title": "a", "target": )" + page + "}")
                             .toText();
    // Kept in a variable and sent without the helper, because the test looks at the question again
    // afterwards: whoever answers replaces "current" in it with the user's id, 99.
    auto mine = info(R"({"user_id": "current", "resource_type_id": 17})");
    EXPECT_EQ(column(asker->ask(Ask::GET_RESOURCES, mine), "id"), drawing);
    EXPECT_EQ(mine["user_id"], Value(99)); // for all who hear the question
    // A question without any filter is answered with null, not with all resources.
    EXPECT_TRUE(ask(Ask::GET_RESOURCES, "{}").isNull());
    EXPECT_EQ(ask(Ask::UPDATE_RESOURCE, "{\"title\": \"b\", \"id\": " + drawing + "}"), Value(1));

    const auto link
        = ask(Ask::ADD_LINK, "{\"resource_id\": " + drawing + ", \"target_id\": " + page + "}").toText();
    EXPECT_EQ(call(Ask::UPDATE_LINK, "{\"order\": 4, \"id\": " + link + "}"), Value(1));
    EXPECT_EQ(call(Ask::REMOVE_LINK, "{\"id\": " + link + "}"), Value(1));
    EXPECT_TRUE(ask(Ask::REMOVE_LINK, "{\"id\": " + link + "}").isUndefined()); // they answer only a callback
    EXPECT_EQ(ask(Ask::REMOVE_RESOURCE, "{\"cascade\": true, \"id\": " + drawing + "}"), Value(1));
    EXPECT_TRUE(ask(Ask::REMOVE_RESOURCE, "{\"id\": " + page + "}").isNothing()); // the publisher's
}

TEST_F(Answers, findFiles)
{
    const auto application = fileAddress(path("data/resources")), user = fileAddress(path("userfiles"));
    // With "property" the answer goes to the channel of that name, without it to "data"; a fake
    // path goes to "data" regardless and comes back unchanged. As a "source" the path is decoded,
    // so "a%20b.png" ends as "a b.png". A user file's name is taken literally, so its percent sign
    // is escaped and "%20" becomes "%2520". Paths that lead out of their folder give null, also
    // when the dots are written as "%2E". What lies in the package is answered with its content.
    const struct {
        const char* question;
        const char* channel; // of the answer
        QString answer;
    } cases[] = {
        { R"({"path": "any thing", "fake": true, "property": "source"})", "data", "any thing" },
        { R"({"path": "icons/a%20b.png", "property": "source"})", "source",
            decoded(application) + "/icons/a b.png" },
        { R"({"asset": {"filename": "a.png"}})", "data", application + "/a.png" },
        { R"({"asset": {"filename": ""}, "property": "source"})", "source", "null" },
        { R"({"path": "userfile:/ID/a%20b.png"})", "data", user + "/ID/a%2520b.png" },
        { R"({"path": "userfile:/../db"})", "data", "null" },
        { R"({"path": "userfile:/%2E%2E/db"})", "data", "null" },
        { R"({"path": "../../db"})", "data", "null" },
        { R"({"path": "/etc/passwd"})", "data", "null" },
        { R"({"path": "zarn:/ressources/r1/file.xml"})", "data", "1" },
        { R"({"path": "zarn:/ressources/r1/file%2Exml"})", "data", "1" },
        { R"({"path": "zarn:/ressources/taux 20%de eau.mp3"})", "data", "mer" },
        { R"({"path": "zarn:/missing"})", "data", "null" },
    };
    for (const auto& [question, channel, answer] : cases) {
        ask(Ask::FILE_REQUEST, question);
        EXPECT_EQ(asker->answers[channel].toText("null"), answer) << question;
        // The text "null" also stands for an answer that was never set, so this tells a null
        // answer from none at all.
        EXPECT_TRUE(asker->answers.has(channel)) << question;
    }
    EXPECT_EQ(call(Ask::FILE_REQUEST, R"({"path": "a%20b.png"})"), Value(application + "/a%20b.png"));

    // With "extract" the answer is the address of a copy on the disk instead of the content. The
    // copy lives only as long as the book is open.
    const auto copy = localFile(
        ask(Ask::FILE_REQUEST, R"({"path": "zarn:/ressources/r1/file.xml", "extract": true})").toText());
    EXPECT_TRUE(QFile::exists(copy)) << copy.toStdString();
    close();
    EXPECT_FALSE(QFile::exists(copy)) << copy.toStdString();
}

TEST_F(Answers, saveAFileOfTheUser)
{
    const auto save = [this](const char* name) {
        // The asker forgets its earlier answers before it sends the question, so the wait below
        // can't end with the answer to a previous save.
        asker->ask(Ask::SAVE_FILE_REQUEST,
            Value::object({ { "data", QByteArray("content") }, { "filename", name } }));
        EXPECT_TRUE(QTest::qWaitFor([this] { return asker->answers.has("data"); })) << name;
        return asker->answers["data"];
    };
    // Of the wished name only the last part is kept: "../../notes.txt" is stored as "notes.txt"
    // below the user's files.
    const auto name = save("../../notes.txt").toText();
    EXPECT_TRUE(name.startsWith("userfile:/") && name.endsWith("/notes.txt")) << name.toStdString();
    // The name from the answer has to work as a path in a later question.
    const auto address = ask(Ask::FILE_REQUEST, "{\"path\": \"" + name + "\"}").toText();
    QFile file(localFile(address));
    EXPECT_TRUE(file.open(QIODevice::ReadOnly) && file.readAll() == "content") << address.toStdString();
    // Nothing remains of ".." that could name a file, so the answer is null; it still has to be
    // set, or the wait in save() fails.
    EXPECT_TRUE(save("..").isNull());
    // 251 letters and ".mp4" make 255 bytes, the limit for a name on the usual Linux file systems.
    // Letters may be lost when it is stored, but not the extension.
    const auto longest = QByteArray(251, 'a') + ".mp4";
    EXPECT_TRUE(save(longest).toText().endsWith("aa.mp4"));
}
