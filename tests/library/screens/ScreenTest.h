/*
 * Runs the whole application on a stage in memory, so that a test can find views by name, press
 * them and read what they show. open() builds the stage and the application, start() also waits
 * for the network, and startAs() also brings in a user and waits for the first row. The other
 * helpers go through `stage` or `application`, so one of these three has to run before them.
 */
#pragma once

#include "app/Tessaro.h"
#include "library/ServiceTest.h"
#include "library/screens/LibraryLooks.h"
#include "library/screens/LibraryView.h"
#include "runtime/components/TextInput.h"

namespace library {

// The real application without a window, before the stand-in of the service. Tests press what they see.
class ScreenTest : public ServiceTest {
protected:
    ScreenTest()
    {
        addLibraryLooks();
        service.setProducts({ book("1", package(300'000)), book("2", package(400'000)) });
    }

    void open()
    {
        stage = runtime::Stage::create({ 1024, 768 });
        application = app::Tessaro::open(*stage);
        stage->update();
        facade().startup(*application);
        stage->update();
    }
    void start()
    {
        open();
        ASSERT_TRUE(waitFor([] { return facade().networkAvailable; }));
    }
    // With the books of that user on the screen.
    void startAs(const QString& profil)
    {
        // A user other than the administrator is stored before the application opens, so that
        // startup finds him. The administrator is set on the running facade and announced by hand.
        if (profil != UserProxy::PROFIL_ADMIN)
            storeUser(profil, "U-eleve");
        start();
        if (profil == UserProxy::PROFIL_ADMIN) {
            facade().currentUser = UserVo::administrator();
            facade().sendNotification(NotificationList::LOGIN_SUCCESS);
        }
        // A count above zero isn't enough: row() gives null for a book that has no row yet.
        ASSERT_TRUE(waitFor([this] { return library().list().count() > 0 && row(0); }));
    }

    // Looks at the tree as it is, without the update that see() does first.
    bool sees(const QString& name) const { return stage->find(name); }
    template <class V = runtime::View>
    V& see(const QString& name) const
    {
        stage->update();
        auto* view = dynamic_cast<V*>(stage->find(name));
        // Throwing ends the test with the name in the message, also when the view is there but of
        // another type.
        if (!view)
            throw std::runtime_error("nobody sees " + name.toStdString());
        return *view;
    }
    void press(const QString& name) { press(see(name)); }
    void press(const runtime::View& view)
    {
        // The first update settles the layout the click aims at, the second applies what the click
        // has changed.
        stage->update();
        stage->click(view);
        stage->update();
    }
    void type(const QString& field, const QString& text) { see<runtime::TextInput>(field).setText(text); }
    void pressEnterIn(const QString& field)
    {
        press(field);
        stage->type("\n");
    }
    QString label(const QString& name) const { return see<runtime::Label>(name).text(); }
    // What the popup in front says, once it has been closed.
    QString error()
    {
        // Gives an empty text when no popup is open.
        const auto text = sees("closeBtn") ? allTexts(stage->overlay()) : QString();
        if (!text.isEmpty())
            press("closeBtn");
        return text;
    }
    // Depth first and without separators, so texts of neighbouring labels run together: look for a
    // part with contains().
    static QString allTexts(const runtime::View& view)
    {
        const auto* label = dynamic_cast<const runtime::Label*>(&view);
        auto text = label ? label->text() : QString();
        for (const auto& child : view.children())
            text += allTexts(*child);
        return text;
    }

    // Throws std::bad_cast when another page than the library is active.
    LibraryView& library() const
    {
        auto* navigator = application->children().front().get();
        return dynamic_cast<LibraryView&>(*dynamic_cast<runtime::ViewNavigator&>(*navigator).active());
    }
    // Null while the book has no row; has() and press() with an index need one.
    std::shared_ptr<runtime::View> row(int index) const { return library().list().rowAt(index); }
    bool has(int index, const QString& control) const { return row(index)->find(control); }
    void press(int index, const QString& control) { press(*row(index)->find(control)); }

    std::shared_ptr<runtime::Stage> stage;
    std::shared_ptr<app::Tessaro> application;
};

} // namespace library
