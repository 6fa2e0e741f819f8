/*
 * Turns the engine's questions into calls on the open book's database, or, for the start-up data,
 * into an answer put together on the spot. A table pairs event types with functions;
 * answerDataRequests registers a listener for each pair, and the listener packs a fresh Question
 * from the event and passes it to its function. Answers go back to the asker under a property
 * name, mostly "data". The book needs its database before a question arrives, since it is
 * dereferenced without a check.
 */
#include "reader/DataAnswers.h"

#include "books/PathUtil.h"
#include "books/ZarnMng.h"
#include "engine/events/Answerable.h"
#include "engine/events/BookApplicationEvent.h"
#include "runtime/system/FileAddress.h"

using namespace runtime;
using books::DBManager;
using engine::Answerable;
using engine::BookApplicationEvent;
namespace notice = engine::notice;

namespace reader {
namespace {

struct Question {
    OpenBook book; // outlives the answer, which may end in the closing of the book
    DBManager& database;
    Value info;
    Answerable& asker;

    // What the database calls with the answer, unless it calls the question's callback.
    books::Answer data() const { return property("data"); }
    // The returned function holds bare pointers to the asker and to the name, not to the Question.
    // It may therefore be called after the Question is gone, but the asker must still live, and
    // the name should be a literal.
    books::Answer property(const char* name) const
    {
        return [asker = &asker, name](const Value& answer) {
            asker->setAnswer(name, answer);
        };
    }
    // The question itself is changed, for all who hear it.
    void nameUser(const char* key)
    {
        // Were the session's user 7, a question with "current" under this key would go on with 7.
        // Other values stay as they are.
        if (info[key] == "current")
            info.set(key, book.session.user_id);
    }
};

void getBootstrapData(Question& question)
{
    const auto& book = question.book;
    const auto& package = books::ZarnMng::getInstance();
    // The engine gets a deep copy of the shelf's item, so that its changes to it don't reach the
    // shelf. What it receives as "dataManager" is dataManagerV2, not the database that answers the
    // questions here.
    question.asker.setAnswer("data",
        Value::object({
            { "name", nullptr },
            { "user_id", book.session.user_id },
            { "book_id", book.session.book_id },
            { "book_resource_id", book.session.book_resource_id },
            { "hasBookParts", false },
            { "dataManager", book.dataManagerV2 },
            { "currentBook", book.currentBook.deepCopy() },
            { "hasGlossary", false },
            { "showIndex", true },
            { "special_chars", package.special_chars() },
            { "printable", package.printable() },
            { "basePath", fileAddress(books::PathUtil::getInstance().appDirectory()) },
            { "enableTeacher", book.isTeacher },
        }));
}

void getLinks(Question& question)
{
    // Has to come before the filters are built, as they take the user from the question.
    question.nameUser("user");
    const auto& info = question.info;
    // Some names differ between question and filter: "learning_types" becomes "learning_type",
    // "excludeMissingAssets" becomes "checkMissingAssets" and "excludeTypes" becomes
    // "exclude_resource_type". Keys not named here don't reach the database.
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
    question.database.getLinkedResourcesByTargets(question.data(), filters);
}

void getResourcesTypes(Question& question)
{
    const auto book = question.info["book_id"]; // one id, as it is or in a list
    // Of a list only the first id counts: [12, 15] asks about 12.
    question.database.getResourceLearningTypes(
        question.data(), book.isList() ? book.at(0) : book, question.info["orderCount"].toBool());
}

void getLearningTypeAssets(Question& question)
{
    const auto& info = question.info;
    // Refers to the info inside the Question, which lives only as long as the listener's call, so
    // the database has to answer before that call returns.
    const auto callback = [&info](const Value& answer) {
        info["callback"].call({ answer });
    };
    // The presence of the key decides, not whether its value is a function. Without it the asker
    // gets its answer as "assetSource" instead of "data".
    question.database.getLearningTypeAssets(
        info.has("callback") ? books::Answer(callback) : question.property("assetSource"), info["id"]);
}

// The functions are plain pointers, so an entry can't capture anything: what it needs has to come
// with the Question. Two entries for one event type would both be registered.
const std::pair<EventType, void (*)(Question&)> Answers[] = {
    { BookApplicationEvent::BOOTSTRAP_DATA_REQUEST, getBootstrapData },
    { BookApplicationEvent::RESOURCE_REQUEST,
        [](auto& question) {
            question.database.getResourceByID(question.data(), question.info);
        } },
    { BookApplicationEvent::RESOURCE_LINKS_REQUEST,
        [](auto& question) {
            question.database.getLinkedResourcesByTargets(
                question.data(), Value::object({ { "target", question.info["target_id"] } }));
        } },
    { BookApplicationEvent::SETTING_REQUEST,
        [](auto& question) {
            question.database.getSettingsByType(
                question.data(), question.info["type"].toText(), question.book.session.book_resource_id);
        } },
    { BookApplicationEvent::GET_LINKS, getLinks },
    { BookApplicationEvent::GET_RESOURCES,
        [](auto& question) {
            // Changes the info that the next line hands on, so the order matters.
            question.nameUser("user_id");
            question.database.getResources(question.data(), question.info);
        } },
    { BookApplicationEvent::GET_RESOURCES_TYPES, getResourcesTypes },
    { BookApplicationEvent::RESOURCE_REF_REQUEST,
        [](auto& question) {
            question.database.getAssetsFromResourceCode(
                question.data(), question.info["resource_ref"].toText());
        } },
    { notice::LearningTypeAssetsRequest, getLearningTypeAssets },
    { BookApplicationEvent::ADD_RESOURCE,
        [](auto& question) {
            question.database.addResource(question.data(), question.info, question.book.session);
        } },
    { BookApplicationEvent::UPDATE_RESOURCE,
        [](auto& question) {
            question.database.updateResource(question.data(), question.info, question.book.session);
        } },
    { BookApplicationEvent::REMOVE_RESOURCE,
        [](auto& question) {
            // Removing takes only the user's id from the session, whereas adding and updating pass
            // the whole session.
            question.database.removeResource(question.data(), question.info["id"],
                { .user_id = question.book.session.user_id }, question.info["cascade"].toBool());
        } },
    { BookApplicationEvent::ADD_LINK,
        [](auto& question) {
            question.database.addLink(question.data(), question.info, question.book.session);
        } },
    { BookApplicationEvent::UPDATE_LINK,
        [](auto& question) {
            // No answer function is passed here or for REMOVE_LINK, so the asker's "data" isn't
            // set by these two.
            question.database.updateLink(question.info, question.book.session);
        } },
    { BookApplicationEvent::REMOVE_LINK,
        [](auto& question) {
            question.database.removeLink(question.info, question.book.session);
        } },
};

} // namespace

void answerDataRequests(EventDispatcher& engine, const Owner& listener, const OpenBook& book)
{
    for (const auto& [type, answer] : Answers) {
        // The capture copies the OpenBook, although it is passed by reference. The listeners keep
        // its databases alive until they are removed, and don't see later changes to the caller's
        // own OpenBook, so it must be filled before this is called.
        engine.listen(type, &listener, [=, answer = answer](Event& event) {
            // The Question takes a further copy of the book, whose shared pointer keeps the
            // referenced database alive even if the answer removes this listener.
            Question question{ book, *book.dataManager, event.info(), Answerable::askerOf(event) };
            answer(question);
        });
    }
}

} // namespace reader
