#include "engine/classes/VirtualClassesView.h"

#include "books/ResourceType.h"
#include "engine/dialogs/CustomAlert.h"
#include "engine/events/BookApplicationEvent.h"
#include "runtime/components/Button.h"
#include "runtime/components/Plate.h"
#include "runtime/values/Json.h"
#include "runtime/views/Stage.h"

using namespace runtime;
using namespace std::chrono_literals;

namespace engine {
namespace {

using Tell = BookApplicationEvent;
using Standing = books::ClassWork::Standing;

constexpr auto Patience = 3s; // with a page that loads, before there is a way back
constexpr auto BetweenLooks = 1s; // at a page that may still become that of the class

// What the players know of a class; null when nobody is in it. The page may have chosen a pupil already.
Value usersList(Value users, const Value& asked)
{
    const auto isEmpty = [&](const char* key) {
        return users[key].isList() && users[key].size() == 0;
    };
    if (!users.isObject() || (isEmpty("students") && isEmpty("classrooms")))
        return nullptr;
    for (const auto& [from, to] :
        { std::pair("user_id", "preselectedUser"), { "classroom_id", "preselectedClass" } }) {
        if (asked.has(from))
            users.set(to, asked[from]);
    }
    users.set("resource_code", asked["resource"]["resource_code"]);
    return users;
}

// Parts of a pupil's work may be texts of JSON themselves. None when one can't be read.
std::optional<Value> readWork(Value work)
{
    for (const auto* part : { "annotations", "userData" }) {
        if (!work[part].isText())
            continue;
        const auto content = json::parse(work[part].toText());
        if (!content)
            return std::nullopt;
        work.set(part, *content);
    }
    return work;
}

} // namespace

VirtualClassesView::VirtualClassesView(
    std::shared_ptr<books::ClassWork> work, std::shared_ptr<tabroApplication> bookComponent)
    : _work(std::move(work))
    , _bookComponent(std::move(bookComponent))
{
    setVisible(false);
    setLayout(column({ .gap = 0, .across = Align::Stretch }));

    _wayBack = make<Plate>(theme::Graphite);
    _wayBack->setLayout(row({ .gap = theme::Gap, .padding = { 8, 6, 24, 6 }, .across = Align::Center }));
    _wayBack->wish({ .height = theme::BarHeight });
    _wayBack->show(false);
    auto back = _wayBack->make<Button>("Retour au livre", "bar");
    back->setName("leaveClassesBtn");
    back->listen(pointer::Click, this, &VirtualClassesView::closePage);
    _reason = _wayBack->make<Label>("", theme::BodyText, theme::OnGraphite);
    _reason->wish({ .percentWidth = 100 });

    _page = make<WebBridgeWrapper>(_work);
    _page->setName("classPage");
    _page->wish({ .percentHeight = 100 });
    _page->listen(WebPaneBridge::LOADED, this, &VirtualClassesView::onPageLoaded);
    _page->listen(WebBridgeWrapper::CLOSE, this, &VirtualClassesView::onPageClosing);
    _page->listen(WebBridgeWrapper::HIDE, this, [this] { setVisible(false); });
    _page->listen(WebBridgeWrapper::PLAY_RESOURCE, this, &VirtualClassesView::onPlayAsked);

    _bookComponent->listen(Tell::RESOURCE_READY, this, &VirtualClassesView::onResourceReady);
    _bookComponent->listen(Tell::RESOURCE_CLOSED, this, &VirtualClassesView::onResourceClosed);
    _bookComponent->listen(Tell::VC_USER_DATA_REQUEST, this, &VirtualClassesView::findWork);
}

void VirtualClassesView::setServerUrl(const QString& url)
{
    _server.setServerUrl(url);
    _page->setTrustedServer(url);
}

void VirtualClassesView::setSessionData(const Value& data)
{
    _sessionData = data;
    _server.setUser(data["user_code"].toText(), isTeacher());
    _page->setIsTeacher(isTeacher());
    updateWork();
}

void VirtualClassesView::say(const QString& text)
{
    std::make_shared<CustomAlert>(text)->open(*this, true);
}

// ---- The page

void VirtualClassesView::show()
{
    if (!_server.hasUser())
        return say("Votre compte n’est rattaché à aucune classe virtuelle.");
    updateWork();
    if (!_hasPage)
        return openPage();
    setVisible(true);
    _page->callRestored();
}

void VirtualClassesView::openPage()
{
    const auto address = _lastLocation.isEmpty() ? _server.classPage() : _lastLocation;
    setVisible(true);
    hideWayBack();
    validateNow(); // the engine dawdles with pages that have no size
    _hasPage = !address.isEmpty() && _page->load(address);
    if (_hasPage)
        return _patience.start(Patience);
    setVisible(false);
    say("La classe virtuelle ne peut pas s’ouvrir sur cet appareil.");
}

void VirtualClassesView::closePage()
{
    _hasPage = false;
    _awaited = {};
    _lastLocation.clear();
    _patience.stop();
    hideWayBack();
    _page->leavePage();
    setVisible(false);
}

void VirtualClassesView::onPageClosing()
{
    const auto location = _page->location();
    closePage();
    _lastLocation = location;
}

void VirtualClassesView::onPageLoaded(Event& event)
{
    if (!_hasPage)
        return;
    _patience.stop();
    if (!event.info().toBool()) {
        closePage();
        return say("La classe virtuelle est injoignable pour le moment. Réessayez un peu plus tard.");
    }
    // A link, or the sign-in of a school's network, may have put something else in its place.
    _page->askIfBridged([this](bool isClass) {
        isClass ? hideWayBack() : offerWayBack("Cette page n’est pas celle de la classe virtuelle.");
    });
}

void VirtualClassesView::offerWayBack(const QString& reason)
{
    _reason->setText(reason);
    _wayBack->show(true);
    _lookingAgain.start(BetweenLooks, true);
}

void VirtualClassesView::hideWayBack()
{
    _wayBack->show(false);
    _lookingAgain.stop();
}

// ---- What the page opens in the book

void VirtualClassesView::onPlayAsked(Event& event)
{
    const auto& asked = event.info();
    const auto code = asked["resource"]["resource_code"].toText();
    if (!isTeacher()) {
        _work->assign(code); // until the server says otherwise: it may have been given just now
        updateWork();
        return play(asked["resource"]);
    }
    if (asked.isDeepEqual(_awaited))
        return; // an impatient finger
    _awaited = asked;
    _server.getUsersByResourceCode(code, [this, asked](const Value& users) {
        if (!asked.isDeepEqual(_awaited))
            return;
        _awaited = {};
        auto resource = asked["resource"];
        resource.set("usersList", usersList(users, asked));
        play(resource);
        if (users.isUndefined())
            say("Les élèves de la classe n’ont pas pu être chargés. Réessayez un peu plus tard.");
    });
}

void VirtualClassesView::play(Value resource)
{
    ++_plays;
    _played = resource["id"];
    resource.set("resource_id", _played);
    resource.remove("id");
    _bookComponent->playResource(resource);
}

void VirtualClassesView::onResourceReady()
{
    setVisible(false);
    _awaited = {}; // the user has turned to something else
    if (_played.isNothing())
        updateWork(); // opened from the book, and perhaps given since the lesson began
}

// The page comes back, unless what it has opened is still there beneath something else.
void VirtualClassesView::onResourceClosed(Event& event)
{
    const auto& closed = event.info();
    const bool isAsked = !_played.isNothing() && _played.isSameId(closed["resource_id"]);
    const bool comesBack = _hasPage && _plays > 0 && (_played.isNothing() || isAsked);
    if (isAsked)
        _played = {}; // also when the page has closed itself meanwhile
    if (comesBack)
        setVisible(true);
    // It may ask at once for the list of what is done, so the server has to know first.
    _whenSent = [this, comesBack, plays = _plays](bool isWaiting) {
        if (comesBack && plays == _plays) // or it waits for what was opened since
            _page->callRestored();
        if (isWaiting)
            sayItWaits();
    };
    if (isTeacher())
        ++_questions; // nobody waits for the work of a pupil any more
    else
        handIn(closed, isAsked);
    if (const auto nothingSent = std::exchange(_whenSent, {}))
        nothingSent(false);
}

// ---- Pupils

void VirtualClassesView::updateWork()
{
    if (isTeacher())
        return;
    _server.getAssignedResources([this, question = ++_questions](const Value& given) {
        if (question == _questions)
            learnWhatIsGiven(given);
    });
}

void VirtualClassesView::learnWhatIsGiven(const Value& given)
{
    if (given.isList()) {
        QStringList codes;
        for (const auto& resource : given.items())
            codes << resource["code"].toText();
        _work->setAssigned(codes);
    }
    const auto closed = std::exchange(_unjudged, {});
    if (const auto done = std::exchange(_whenJudged, {})) {
        for (const auto& code : closed) {
            _post.send(code, [this](bool isWaiting) {
                if (isWaiting)
                    sayItWaits();
            });
        }
        _post.finish(done);
    } else if (given.isList()) {
        _post.sendAll();
    }
}

// What isn't given by now stays private, also when the class gets the exercise before the book is read again.
void VirtualClassesView::finishSending(ResultPost::Done done)
{
    if (_unjudged.isEmpty())
        _post.finish(std::move(done));
    else
        _whenJudged = std::move(done);
}

// Where nothing was made there is nothing to hand in: it would replace what was made on another tablet. Only
// a zoom may have been given to be looked at.
void VirtualClassesView::handIn(const Value& closed, bool isAsked)
{
    const auto code = _work->codeOf(closed["resource_id"]);
    const auto work = readWork(closed.deepCopy());
    const bool isSeen
        = isAsked && _work->resource(code)["resource_type_id"] == Value(books::resourceType::Crop);
    const bool hasWork = !closed.has("hasWork") || closed["hasWork"].toBool();
    if (code.isEmpty() || !work || !(hasWork || isSeen))
        return;
    auto result = Value::object({ { "opened", true }, { "mark", 0 } });
    if (closed.has("annotations"))
        result.set("annotations", closed["annotations"]);
    if (closed.has("userData"))
        result.set("userData", (*work)["userData"]);
    // An annotation set without a drawing may be chosen by now; the class keeps what it has of another.
    const auto before = json::parse(_work->result(code)).value_or(nullptr);
    if (closed.has("hasDrawing") && !closed["hasDrawing"].toBool() && before.has("annotations"))
        result.set("annotations", before["annotations"]);
    if (!hasWork && before.isObject())
        result = before;
    _closed = Value::object({ { "result", json::write(result) }, { "isAsked", isAsked } });
    _handedIn.open(code, nullptr);
    _handedIn.close();
}

bool VirtualClassesView::store(const QString& code, const Value& work)
{
    const auto result = work["result"].toText();
    if (work["isAsked"].toBool()) // whatever the server's list says
        return _work->assign(code) && _work->storeResult(code, result, Standing::Asked);
    if (_work->isAssigned(code))
        return _work->storeResult(code, result, Standing::Given);
    _unjudged << code;
    updateWork(); // the class may have been given it while it was open
    return _work->storeResult(code, result, Standing::Unknown);
}

void VirtualClassesView::close()
{
    if (_post.isAwaited())
        sayItWaits();
}

// Also to who leaves the book.
void VirtualClassesView::sayItWaits()
{
    if (stage() && !std::exchange(_hasSaidItWaits, true))
        std::make_shared<CustomAlert>(
            "Votre travail n’a pas encore pu être envoyé à la classe virtuelle. Il est gardé, "
            "et partira plus tard.")
            ->open(stage()->content(), true);
}

// ---- Teachers

void VirtualClassesView::findWork(Event& event)
{
    const auto asked = event.info();
    const auto tell = [this, asked, question = ++_questions](const Value& answer) {
        if (question != _questions)
            return;
        auto work = readWork(answer).value_or(Value());
        if (!work.isUndefined() && work["annotations"].isNothing() && work["userData"].isNothing())
            work = nullptr; // servers have many words for nothing
        asked["callback"].call({ work });
        if (work.isUndefined())
            say("Le travail de cet élève n’a pas pu être chargé. Réessayez un peu plus tard.");
        else if (work.isNull())
            say("Cet élève n’a pas encore rendu ce travail.");
    };
    _server.getUserData(asked["user_id"], asked["resource_code"].toText(), tell);
}

} // namespace engine
