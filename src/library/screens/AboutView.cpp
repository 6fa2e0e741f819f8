/*
 * Builds the whole page in its constructor: a head row with icon and name, then a small column for
 * each pair in a table of facts. Another fact needs only another pair there.
 */
#include "library/screens/AboutView.h"

#include "library/ApplicationFacade.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Label.h"

#include <QCoreApplication>

using namespace runtime;

namespace library {

AboutView::AboutView()
    : InfoPage("À propos")
{
    const auto& facade = ApplicationFacade::getInstance();
    // Nobody signed in and a user without a login, such as the one from UserVo::administrator(),
    // both give an empty text here and are shown as "Aucun".
    const auto login = facade.currentUser ? facade.currentUser->login : QString();

    auto head = page().make<View>();
    head->setLayout(row({ .gap = theme::Gap, .across = Align::Center }));
    head->make<Icon>("library", 56, theme::Accent);
    head->make<Label>("Tessaro", theme::TitleText)->setWeight(QFont::Bold);

    const std::pair<QString, QString> facts[] = {
        { "Version", QCoreApplication::applicationVersion() },
        { "Utilisateur connecté", login.isEmpty() ? QStringLiteral("Aucun") : login },
        { "Connexion internet", facade.networkAvailable ? "En ligne" : "Hors ligne" },
    };
    for (const auto& [caption, value] : facts) {
        auto fact = page().make<View>();
        fact->setLayout(column({ .gap = 4 }));
        fact->make<Label>(caption, theme::SmallText, theme::SecondaryText);
        fact->make<Label>(value, theme::HeadingText);
    }
}

} // namespace library
