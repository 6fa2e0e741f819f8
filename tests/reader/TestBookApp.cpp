#include "reader/OpenBook.h"

#include "books/Database.h"
#include "engine/events/Answerable.h"
#include "engine/events/BookApplicationEvent.h"
#include "runtime/values/Json.h"

using namespace runtime;
using engine::BookApplicationEvent;

namespace {

// Asks as the engine's requests do, and keeps what it is answered.
class Asker : public View, public engine::Answerable {
public:
    void setAnswer(const QString& property, const Value& answer) override { answers.set(property, answer); }

    Value ask(const EventType& question, const Value& info = nullptr)
    {
        answers = Value::object();
        dispatch(BookApplicationEvent(question, info, true));
        return answers["data"];
    }

    Value answers = Value::object();
};

class Answers : public tests::OpenBook {
protected:
    void SetUp() override
    {
        OpenBook::SetUp();
        asker = engine().make<Asker>();
    }
    Value ask(const EventType& question, const char* info = "null")
    {
        return asker->ask(question, *json::parse(QByteArrayView(info)));
    }

    std::shared_ptr<Asker> asker;
};

} // namespace

TEST_F(Answers, describeTheOpenBookAnewEachTime)
{
    const auto config = ask(BookApplicationEvent::BOOTSTRAP_DATA_REQUEST);
    EXPECT_EQ(config["user_id"], Value(99));
    EXPECT_EQ(config["book_resource_id"], config["currentBook"]["resource_id"]);
    EXPECT_EQ(config["currentBook"]["book"]["title_long"], Value("Un très grand livre"));
    EXPECT_TRUE(config["dataManager"].to<books::DBManagerV2>());

    config["currentBook"]["book"].set("title_long", "changed");
    EXPECT_EQ(ask(BookApplicationEvent::BOOTSTRAP_DATA_REQUEST)["currentBook"]["book"]["title_long"],
        Value("Un très grand livre"));
}
