/*
 * Checks that a typed text finds a title by the way it reads, whatever the case, accents,
 * ligatures, markup or spacing. Titles go through searchable(), typed text through
 * searchableTyped(), and the results are compared with contains().
 */
#include "books/TitleMarkup.h"

#include <gtest/gtest.h>

using books::searchable;
using books::searchableTyped;

TEST(TitleMarkup, titlesAreFoundByWhatIsRead)
{
    const std::pair<const char*, const char*> found[] = {
        { "Éruption au Pérou", "eruption" },
        { "Le grondement d’une éruption", "d'une Éruption" },
        { "Le rejet du CO§sub§2§/sub§", "co2" },
        { "Le mot <i>magma</i>tique", "magmatique" },
        { "La cœur de l’œuf", "coeur" },
        { "Pourquoi\u00a0?", "pourquoi ?" },
        { "Une surface en m²", "m2" },
        { "Les volcans", "\u00a0les  volcans " },
        { "100 %_de_réussite", "%_" },
    };
    for (const auto& [title, text] : found)
        EXPECT_TRUE(searchable(title).contains(searchableTyped(text))) << title;
    // The title reads as co2, so the name of its markup must not be found.
    EXPECT_FALSE(searchable("Le rejet du CO§sub§2§/sub§").contains("sub"));
    EXPECT_TRUE(searchable("a > b").contains(searchableTyped("A >")));
}
