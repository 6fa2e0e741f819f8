#pragma once

#include "engine/classes/ResultPost.h"
#include "engine/classes/WebBridgeWrapper.h"
#include "engine/core/tabroApplication.h"
#include "engine/requests/Autosave.h"
#include "runtime/components/Label.h"

namespace engine {

// The virtual classes, over the open book. A page of their server shows them and has all their controls; what
// it asks for opens in the book. Pupils hand their work in by closing it, whether the page has opened it or
// not. Teachers see the work of each pupil.
class VirtualClassesView : public runtime::View {
public:
    VirtualClassesView(
        std::shared_ptr<books::ClassWork> work, std::shared_ptr<tabroApplication> bookComponent);

    const QString& serverUrl() const { return _server.serverUrl(); }
    void setServerUrl(const QString& url); // ends in "/"
    void setTeacherRes(const runtime::Value& codes) { _page->setTeacherRes(codes); }
    const runtime::Value& sessionData() const { return _sessionData; }
    void setSessionData(const runtime::Value& data); // user_id, user_code, isTeacher

    using View::show;
    void show(); // the page of the classes
    bool isOpen() const { return _hasPage && isVisible(); }
    // Asks what is given to the pupil, and sends what waits. Whenever there may be a network again.
    void updateWork();
    void finishSending(ResultPost::Done done); // once it is known whether what was closed is given
    void close(); // the book is left, also when the server keeps silent

private:
    void openPage();
    void closePage();
    void onPageClosing();
    void onPageLoaded(runtime::Event& event);
    void offerWayBack(const QString& reason);
    void hideWayBack();
    void say(const QString& text);

    void onPlayAsked(runtime::Event& event);
    void play(runtime::Value resource);
    void onResourceReady();
    void onResourceClosed(runtime::Event& event);
    void learnWhatIsGiven(const runtime::Value& given); // no list: the server couldn't say
    void handIn(const runtime::Value& closed, bool isAsked);
    bool store(const QString& code, const runtime::Value& work);
    void sayItWaits();
    void findWork(runtime::Event& event);

    bool isTeacher() const { return _sessionData["isTeacher"].toBool(); }

    std::shared_ptr<books::ClassWork> _work;
    std::shared_ptr<tabroApplication> _bookComponent;
    VirtualClassesController _server;
    ResultPost _post{ *_work, _server };
    runtime::Value _sessionData;

    std::shared_ptr<runtime::View> _wayBack; // above a page that has none itself
    std::shared_ptr<runtime::Label> _reason;
    std::shared_ptr<WebBridgeWrapper> _page;
    bool _hasPage = false; // also while it is hidden
    QString _lastLocation; // where it was closed
    runtime::Timer _patience{ [this] {
        offerWayBack("La classe virtuelle se fait attendre.");
    } };
    runtime::Timer _lookingAgain{ [this] {
        _page->askIfBridged([this](bool isClass) {
            if (isClass)
                hideWayBack();
        });
    } };

    int _questions = 0; // of a pupil what is given, of a teacher what a pupil has made: the last one counts
    runtime::Value _awaited; // what the page has asked for last, until its pupils are known
    int _plays = 0; // for the page
    runtime::Value _played; // the id of what the page has opened, until it is closed

    QStringList _unjudged; // what was closed since the last answer, and may be given
    ResultPost::Done _whenJudged; // who leaves the book waits for it
    runtime::Value _closed; // what is being handed in: { result, isAsked }
    ResultPost::Answer _whenSent; // to that
    Autosave _handedIn{ *_bookComponent, "ce que vous rendez à la classe", [this] { return _closed; },
        [this](const runtime::Value& code, const runtime::Value& work, const Autosave::Answer& answer) {
            const bool isStored = store(code.toText(), work);
            answer(isStored);
            if (isStored)
                _post.send(code.toText(), std::exchange(_whenSent, {}));
        } };
    bool _hasSaidItWaits = false;
};

} // namespace engine
