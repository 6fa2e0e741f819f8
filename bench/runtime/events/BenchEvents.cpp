/*
 * Compares sending an event through 12 nested views with calling their listeners directly. Each
 * Counter is added to the one before, so the last in the list is the deepest, and the event is
 * dispatched there. The floor makes the same 36 calls from the deepest to the outermost.
 */
#include "Floor.h"

#include "runtime/views/View.h"

#include <QApplication>

using namespace runtime;

namespace {

constexpr int Levels = 12;

// Three listeners that do next to nothing, so that the sending is what counts.
class Counter : public View {
public:
    // noinline keeps the floor's direct calls real calls. A bubbling event adds 1, 2 and 3, so a
    // counter's sum grows by 6.
    [[gnu::noinline]] void first(Event& event) { _sum += event.bubbles(); }
    [[gnu::noinline]] void second(Event& event) { _sum += 2 * event.bubbles(); }
    [[gnu::noinline]] void third(Event& event) { _sum += 3 * event.bubbles(); }

private:
    int _sum = 0;
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);

    const EventType type = "request";
    std::vector<std::shared_ptr<Counter>> way;
    for (int level = 0; level < Levels; ++level) {
        auto counter = std::make_shared<Counter>();
        counter->listen(type, counter.get(), &Counter::first);
        counter->listen(type, counter.get(), &Counter::second);
        counter->listen(type, counter.get(), &Counter::third);
        if (!way.empty())
            way.back()->add(counter);
        way.push_back(counter);
    }

    // One event serves all rounds, so a listener must not change it.
    Event event(type, true);
    floors.compare(
        "an event through a tree 12 deep, 3 listeners a level", 10, [&] { way.back()->dispatch(event); },
        [&] {
            for (auto counter = way.rbegin(); counter != way.rend(); ++counter) {
                (*counter)->first(event);
                (*counter)->second(event);
                (*counter)->third(event);
            }
        });
}
