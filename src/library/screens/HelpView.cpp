/*
 * Fills an information page with a fixed table of advice, one row for each entry: a round
 * pictogram, and beside it a bold title above a text. The base class brings the bar, the way back
 * and the scrolled column; the constructor only adds rows to that column through page(). No row is
 * kept in a member, so a further advice needs nothing but a further entry in the table.
 */
#include "library/screens/HelpView.h"

#include "runtime/components/Icon.h"
#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace library {
namespace {

struct Advice {
    const char* pictogram;
    const char* title;
    const char* text;
};

// Plain char pointers to UTF-8 text with accents and guillemets, which is why title and text go
// through QString::fromUtf8 below.
constexpr Advice advices[] = {
    { "download", "Télécharger un manuel",
        "Touchez « Télécharger » sous la couverture. Le manuel reste ensuite sur l'appareil, même sans "
        "connexion." },
    { "read", "Lire un manuel", "Touchez sa couverture pour l'ouvrir." },
    { "update", "Mettre à jour",
        "Quand une nouvelle version existe, « Mettre à jour » la remplace sans rien perdre de votre "
        "travail." },
    { "hand", "Informations et suppression",
        "Gardez le doigt une seconde sur la couverture : deux boutons apparaissent dans ses coins." },
    { "list", "Grille ou liste", "Le bouton en haut à droite change la présentation de la bibliothèque." },
    { "refresh", "Actualiser", "Cherche les manuels qui viennent d'arriver sur votre compte." },
};

} // namespace

HelpView::HelpView()
    : InfoPage("Aide")
{
    const WishChange fillWidth{ .percentWidth = 100 };
    page().wish({ .percentWidth = 100, .maxWidth = 720 });
    for (const auto& advice : advices) {
        auto line = page().make<View>();
        line->wish(fillWidth);
        line->setLayout(row({ .gap = 3 * theme::Step, .across = Align::Center }));
        auto disc = line->make<Plate>(theme::Graphite, Round);
        // The pictogram is 28 wide and centred, so (56 - 28) / 2 = 14 of the disc stay free around
        // it.
        disc->resizeTo(56, 56);
        disc->make<Icon>(advice.pictogram, 28, theme::Paper)->centerInParent();
        auto texts = line->make<View>();
        texts->setLayout(column({ .gap = 4 }));
        texts->wish(fillWidth);
        texts->make<Label>(QString::fromUtf8(advice.title), theme::HeadingText)->setWeight(QFont::Bold);
        auto text = texts->make<Label>(QString::fromUtf8(advice.text), theme::BodyText, theme::SecondaryText);
        text->setMaxLines(0);
        text->wish(fillWidth);
    }
}

} // namespace library
