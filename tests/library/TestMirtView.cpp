/*
 * Checks how notifications travel from a sender to mediators and commands. Listeners write each
 * notification, and their own arrival and removal, into one shared list, so its order shows the
 * order of delivery. A reaction can send, throw or remove a mediator in the middle of a delivery,
 * which are the cases where that order is easily broken. The list is read right after sending, so
 * delivery has to be finished when sendNotification() returns.
 */
#include "library/MirtFacade.h"

#include <gtest/gtest.h>

using namespace library;

namespace {

// Hears some notifications, writes them down, and does something while it handles one.
class Listener : public MediatorBase {
public:
    using Reaction = std::function<void(Listener&, const Notification&)>;

    Listener(const QString& name, QStringList interests, QStringList& heard, Reaction reaction = {})
        : MediatorBase(name)
        , _interests(std::move(interests))
        , _heard(heard)
        , _reaction(std::move(reaction))
    {
    }

    using MediatorBase::sendNotification;
    QStringList listNotificationInterests() const override { return _interests; }
    void handleNotification(const Notification& notification) override
    {
        // Written before the reaction runs, so that a listener that throws still appears in the
        // list.
        _heard.append(name() + u':' + notification.name);
        if (_reaction)
            _reaction(*this, notification);
    }
    void onRegister() override { _heard.append(name() + " comes"); }
    void onRemove() override { _heard.append(name() + " goes"); }

private:
    QStringList _interests;
    QStringList& _heard;
    Reaction _reaction;
};

class MirtViewTest : public testing::Test {
protected:
    std::shared_ptr<Listener> add(
        const QString& name, QStringList interests, Listener::Reaction reaction = {})
    {
        auto listener = std::make_shared<Listener>(name, std::move(interests), heard, std::move(reaction));
        facade.registerMediator(listener);
        // Drops the "comes" entry of the registration, so that tests see only what happens
        // afterwards.
        heard.clear();
        return listener;
    }

    // Declared before the facade and so destroyed after it, because listeners keep a reference to
    // this list.
    QStringList heard;
    MirtFacade facade;
};

TEST_F(MirtViewTest, DeliversOneAtATimeInTheOrderSent)
{
    // Sending inside a handler only queues. Both listeners finish first before second begins, and
    // late, sent during second, lines up behind third, which was already waiting.
    add("a", { "first", "second", "third" }, [](Listener& self, const Notification& notification) {
        if (notification.name == "first") {
            self.sendNotification("second");
            self.sendNotification("third");
        }
        if (notification.name == "second")
            self.sendNotification("late");
    });
    add("b", { "first", "second", "third", "late" });

    facade.sendNotification("first");

    EXPECT_EQ(
        heard, QStringList({ "a:first", "b:first", "a:second", "b:second", "a:third", "b:third", "b:late" }));
}

TEST_F(MirtViewTest, GoesOnAfterAnObserverThatFails)
{
    add("bad", { "x" }, [](Listener&, const Notification&) { throw std::runtime_error("broken"); });
    add("good", { "x", "y" });

    facade.sendNotification("x");
    // Shows that the exception has not left the delivery stuck: later notifications still go out.
    facade.sendNotification("y");

    EXPECT_EQ(heard, QStringList({ "bad:x", "good:x", "good:y" }));
}

TEST_F(MirtViewTest, AMediatorRemovedDuringADeliveryHearsNothingMore)
{
    // The closer is registered first and gets x first, so the screen is removed just before its
    // own turn.
    add("closer", { "x" }, [this](Listener&, const Notification&) { facade.removeMediator("screen"); });
    add("screen", { "x" });

    facade.sendNotification("x");
    facade.sendNotification("x");
    facade.removeMediator("screen"); // nothing is left to remove

    EXPECT_EQ(heard, QStringList({ "closer:x", "screen goes", "closer:x" }));
}

TEST_F(MirtViewTest, IgnoresASecondMediatorUnderTheSameName)
{
    auto first = add("screen", { "x" });
    // The newcomer does not replace the first and is not told that it was registered. The name
    // becomes free only by removing its holder.
    facade.registerMediator(std::make_shared<Listener>("screen", QStringList{ "x" }, heard));
    EXPECT_TRUE(heard.isEmpty());
    EXPECT_EQ(facade.retrieveMediator("screen"), first);

    facade.removeMediator("screen");
    facade.registerMediator(std::make_shared<Listener>("screen", QStringList{ "x" }, heard));
    EXPECT_EQ(heard, QStringList({ "screen goes", "screen comes" }));
}

class EchoCommand : public MirtCommand {
public:
    EchoCommand()
        : MirtCommand("EchoCommand")
    {
    }

protected:
    void process() override
    {
        // params() is null when the notification carries no body or one of another kind.
        sendNotification("echo", params() ? params()->getParam("text") : Payload("none"));
    }
};

TEST_F(MirtViewTest, ACommandGetsTheParametersOfItsNotification)
{
    QStringList echoes;
    facade.registerCommand<EchoCommand>("shout");
    add("a", { "echo" }, [&](Listener&, const Notification& echo) { echoes.append(echo.body.text()); });

    auto params = std::make_shared<MirtCommandParams>();
    params->addParam("text", "first");
    // The same name again replaces the earlier value.
    params->addParam("text", "second");
    facade.sendNotification("shout", params);
    facade.sendNotification("shout", "something else");
    facade.sendNotification("shout");

    EXPECT_EQ(echoes, QStringList({ "second", "none", "none" }));
}

} // namespace
