#include "reader/DataAnswers.h"

#include "engine/events/Answerable.h"
#include "engine/events/BookApplicationEvent.h"

using namespace runtime;
using books::DBManager;
using engine::Answerable;
using engine::BookApplicationEvent;
namespace notice = engine::notice;

namespace reader {
namespace {

struct Question {
    std::shared_ptr<DBManager> database; // outlives the answer, which may end in the closing of the book
    books::Session session;
    Value info;
    Answerable& asker;

    // What the database calls with the answer, unless it calls the question's callback.
    books::Answer data() const { return property("data"); }
    books::Answer property(const char* name) const
    {
        return [asker = &asker, name](const Value& answer) {
            asker->setAnswer(name, answer);
        };
    }
    // The question itself is changed, for all who hear it.
    void nameUser(const char* key)
    {
        if (info[key] == "current")
            info.set(key, session.user_id);
    }
};

void getLinks(Question& question)
{
    question.nameUser("user");
    const auto& info = question.info;
    auto filters = Value::object({
        { "target", info["target"] },
        { "resource_type", info["resource_type"] },
        { "user", info["user"] },
        { "learning_type", info["learning_types"] },
        { "search_text", info["search_text"] },
        { "remove_duplicate", info["remove_duplicate"] },
        { "checkMissingAssets", info["excludeMissingAssets"] },
        { "exclude_resource_type", info["excludeTypes"] },
        { "order", info["order"] },
    });
    if (info["callback"].isFunction())
        filters.set("callback", info["callback"]);
    question.database->getLinkedResourcesByTargets(question.data(), filters);
}

void getResourcesTypes(Question& question)
{
    const auto book = question.info["book_id"]; // one id, as it is or in a list
    question.database->getResourceLearningTypes(
        question.data(), book.isList() ? book.at(0) : book, question.info["orderCount"].toBool());
}

void getLearningTypeAssets(Question& question)
{
    const auto& info = question.info;
    const auto callback = [&info](const Value& answer) {
        info["callback"].call({ answer });
    };
    question.database->getLearningTypeAssets(
        info.has("callback") ? books::Answer(callback) : question.property("assetSource"), info["id"]);
}

const std::pair<EventType, void (*)(Question&)> Answers[] = {
    { BookApplicationEvent::RESOURCE_REQUEST,
        [](auto& question) {
            question.database->getResourceByID(question.data(), question.info);
        } },
    { BookApplicationEvent::RESOURCE_LINKS_REQUEST,
        [](auto& question) {
            question.database->getLinkedResourcesByTargets(
                question.data(), Value::object({ { "target", question.info["target_id"] } }));
        } },
    { BookApplicationEvent::SETTING_REQUEST,
        [](auto& question) {
            question.database->getSettingsByType(
                question.data(), question.info["type"].toText(), question.session.book_resource_id);
        } },
    { BookApplicationEvent::GET_LINKS, getLinks },
    { BookApplicationEvent::GET_RESOURCES,
        [](auto& question) {
            question.nameUser("user_id");
            question.database->getResources(question.data(), question.info);
        } },
    { BookApplicationEvent::GET_RESOURCES_TYPES, getResourcesTypes },
    { BookApplicationEvent::RESOURCE_REF_REQUEST,
        [](auto& question) {
            question.database->getAssetsFromResourceCode(
                question.data(), question.info["resource_ref"].toText());
        } },
    { notice::LearningTypeAssetsRequest, getLearningTypeAssets },
    { BookApplicationEvent::ADD_RESOURCE,
        [](auto& question) {
            question.database->addResource(question.data(), question.info, question.session);
        } },
    { BookApplicationEvent::UPDATE_RESOURCE,
        [](auto& question) {
            question.database->updateResource(question.data(), question.info, question.session);
        } },
    { BookApplicationEvent::REMOVE_RESOURCE,
        [](auto& question) {
            question.database->removeResource(question.data(), question.info["id"],
                { .user_id = question.session.user_id }, question.info["cascade"].toBool());
        } },
    { BookApplicationEvent::ADD_LINK,
        [](auto& question) {
            question.database->addLink(question.data(), question.info, question.session);
        } },
    { BookApplicationEvent::UPDATE_LINK,
        [](auto& question) {
            question.database->updateLink(question.info, question.session);
        } },
    { BookApplicationEvent::REMOVE_LINK,
        [](auto& question) {
            question.database->removeLink(question.info, question.session);
        } },
};

} // namespace

void answerDataRequests(EventDispatcher& engine, const Owner& listener,
    const std::shared_ptr<DBManager>& database, const books::Session& session)
{
    for (const auto& [type, answer] : Answers) {
        engine.listen(type, &listener, [=, answer = answer](Event& event) {
            Question question{ database, session, event.info(), Answerable::askerOf(event) };
            answer(question);
        });
    }
}

} // namespace reader
