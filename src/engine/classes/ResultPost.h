#pragma once

#include "books/ClassWork.h"
#include "engine/classes/VirtualClassesController.h"

#include <deque>
#include <optional>

namespace engine {

// Brings a pupil's results to the class's server, one after the other, each until the server has confirmed
// it. One that doesn't arrive, or can't be read, holds up no other and is sent another time.
class ResultPost {
public:
    using Done = std::function<void()>;
    using Answer = std::function<void(bool isWaiting)>; // false: the server has it, or there was nothing

    ResultPost(books::ClassWork& work, VirtualClassesController& server)
        : _work(work)
        , _server(server)
    {
    }

    void sendAll(); // that wait
    void send(const QString& code, Answer answer); // before the others
    void finish(Done done); // with what was handed in; the rest waits for another day
    bool isAwaited() const; // somebody waits for the answer to a letter

private:
    struct Letter {
        QString code;
        Answer answer;
    };

    void dropOthers(); // than those for which somebody waits
    void next();
    bool post(const Letter& letter);

    books::ClassWork& _work;
    VirtualClassesController& _server;
    std::deque<Letter> _letters;
    std::optional<Letter> _sent; // and not answered yet
    Done _finished;
};

} // namespace engine
