/*
 * Checks how an event finds its listeners: down from the root to the target in the capture phase,
 * then up again if it bubbles. Node supplies the path through eventParent, and Recorder supplies
 * listeners that are methods of an owner. Most tests build a short chain, register listeners that
 * write into a list, dispatch from the leaf and compare the list, so both the calls and their
 * order count. The later ones change listeners, drop nodes or throw while an event is on its way.
 */
#include "runtime/events/EventDispatcher.h"

#include <gtest/gtest.h>

using namespace runtime;

namespace {

class Node : public EventDispatcher {
public:
    explicit Node(Node* above = nullptr)
        : _above(above)
    {
    }
    EventDispatcher* eventParent(const Event&) const override { return _above; }

private:
    // Borrowed, not owned: the node above is created before its child and has to outlive it.
    Node* _above;
};

class Recorder : public Owner {
public:
    explicit Recorder(QStringList& heard)
        : _heard(heard)
    {
    }
    void first() { _heard << "first"; }
    // Takes the event where first() takes nothing, as listen accepts both forms.
    void second(Event& event) { _heard << "second " + event.type().text(); }

private:
    // A reference, so the list still shows what was heard after the recorder itself has gone.
    QStringList& _heard;
};

} // namespace

TEST(EventDispatcher, travelsDownToTheTargetAndUpAgain)
{
    QStringList heard;
    Node root, middle(&root), leaf(&middle);
    // The name is captured by copy because the returned listener outlives this call, while the
    // list is shared by reference.
    const auto note = [&](const QString& name) {
        return [&, name] {
            heard << name;
        };
    };
    // Registered before its capturing twin yet expected last, so the phase decides here and not
    // the order of registration.
    root.listen("tap", &root, note("root up"));
    root.listen("tap", &root, note("root down"), { .capture = true });
    // The low priority is registered first, so only the priorities can put "middle high" ahead of
    // it.
    middle.listen("tap", &middle, note("middle low"), { .priority = -1 });
    middle.listen("tap", &middle, note("middle high"), { .priority = 1 });
    leaf.listen("tap", &leaf, note("leaf"));

    leaf.dispatchBubbling("tap");
    EXPECT_EQ(heard, QStringList({ "root down", "leaf", "middle high", "middle low", "root up" }));

    heard.clear();
    // Without bubbling the way down still happens: the capturing listener on the root hears the
    // event, the ones on the middle node do not.
    leaf.dispatch("tap");
    EXPECT_EQ(heard, QStringList({ "root down", "leaf" }));
}

TEST(EventDispatcher, stopsInTwoStrengths)
{
    for (const bool atOnce : { false, true }) {
        QStringList heard;
        Node root, leaf(&root);
        leaf.listen("tap", &leaf, [&](Event& event) {
            heard << "stopper";
            // The plain stop lets the other listeners of the same node finish and only keeps the
            // event from the root. The immediate one silences the neighbour as well.
            atOnce ? event.stopImmediatePropagation() : event.stopPropagation();
        });
        leaf.listen("tap", &leaf, [&] { heard << "neighbour"; });
        root.listen("tap", &root, [&] { heard << "root"; });
        leaf.dispatchBubbling("tap");
        EXPECT_EQ(heard, atOnce ? QStringList({ "stopper" }) : QStringList({ "stopper", "neighbour" }));
    }
}

TEST(EventDispatcher, whatTakesAKindOfEventHearsOnlyThatKind)
{
    struct Tap : Event {
        using Event::Event;
        int fingers = 2;
    };
    Node node;
    int fingers = 0;
    node.listen("tap", &node, [&](const Tap& tap) { fingers += tap.fingers; });
    // Same name but a plain Event, so the listener that asks for a Tap is passed over and the
    // count stays 0.
    node.dispatch("tap");
    EXPECT_EQ(fingers, 0);
    node.dispatch(Tap("tap"));
    EXPECT_EQ(fingers, 2);
}

TEST(EventDispatcher, aMethodIsRegisteredOnceAndGoesWithItsOwner)
{
    QStringList heard;
    Node node;
    {
        Recorder recorder(heard);
        node.listen("tap", &recorder, &Recorder::first);
        node.listen("tap", &recorder, &Recorder::first);
        // Joined at run time, so the name matches by its text and not by being the same literal.
        node.listen(QString("ta") + "p", &recorder, &Recorder::second);
        node.dispatch("tap");
        EXPECT_EQ(heard, QStringList({ "first", "second tap" }));
        node.unlisten("tap", &recorder, &Recorder::first);
        node.dispatch("tap");
        // Two entries from the first tap, and one more from second() now that first() is
        // unregistered, makes three.
        EXPECT_EQ(heard.size(), 3);
    }
    node.dispatch("tap");
    EXPECT_EQ(heard.size(), 3);
    EXPECT_FALSE(node.hasListener("tap"));
}

TEST(EventDispatcher, keepsTheListenersThatItBeganWith)
{
    QStringList heard;
    Recorder recorder(heard);
    auto gone = std::make_unique<Recorder>(heard);
    Node root, leaf(&root);
    // Runs at the leaf, before the event reaches the root, and changes the root's listeners in
    // three ways: one removed, one added, one whose owner dies.
    leaf.listen("tap", &leaf, [&] {
        root.unlisten("tap", &recorder, &Recorder::first);
        root.listen("tap", &recorder, &Recorder::second);
        gone.reset();
    });
    root.listen("tap", &recorder, &Recorder::first);
    root.listen("tap", gone.get(), &Recorder::second);
    leaf.dispatchBubbling("tap");
    EXPECT_EQ(heard, QStringList({ "first" })); // but nobody who has died
    // The leaf's listener runs again, but registering second() once more adds no duplicate, so
    // just one "second tap" is heard.
    leaf.dispatchBubbling("tap");
    EXPECT_EQ(heard, QStringList({ "first", "second tap" }));
}

TEST(EventDispatcher, aListenerMayDropTheOneItBelongsTo)
{
    auto root = std::make_shared<Node>();
    auto leaf = std::make_shared<Node>(root.get());
    int heard = 0;
    // Drops the test's only pointer to the node whose listener is running. The event must still
    // climb to the root with its target set.
    leaf->listen("close", leaf.get(), [&] { leaf.reset(); });
    root->listen("close", root.get(), [&](Event& event) { heard += event.target() != nullptr; });
    leaf->dispatchBubbling("close");
    EXPECT_EQ(leaf, nullptr);
    EXPECT_EQ(heard, 1);
}

TEST(EventDispatcher, anErrorInAListenerStopsNobodyElse)
{
    Node node;
    bool heard = false;
    // Registered first, so the second listener is reached only if dispatching goes on after the
    // error.
    node.listen("tap", &node, [] { throw std::runtime_error("broken"); });
    node.listen("tap", &node, [&] { heard = true; });
    node.dispatch("tap");
    EXPECT_TRUE(heard);
}

TEST(EventDispatcher, answersComeBackInTheSharedInfo)
{
    Node root, leaf(&root);
    root.listen("question", &root, [](Event& event) { event.info().set("answer", 42); });
    // The listener writes into the same object that the caller holds, which is how 42 gets back
    // without a return value.
    const auto info = Value::object();
    leaf.dispatchBubbling("question", info);
    EXPECT_EQ(info["answer"].toInt(), 42);

    root.listen("may I", &root, [](Event& event) { event.preventDefault(); });
    // dispatch returns false once the default has been prevented. With the last flag false the
    // same listener has no effect, and the result stays true.
    EXPECT_FALSE(leaf.dispatch(Event("may I", true, true)));
    EXPECT_TRUE(leaf.dispatch(Event("may I", true, false)));
}
