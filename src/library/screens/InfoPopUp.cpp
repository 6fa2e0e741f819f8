/*
 * Shows a book's cover beside what is known of it, in a dialog that bears the book's title. The
 * constructor reads all it needs from the product and keeps no reference to it, so the caller may
 * let go of the book once the dialog is made.
 */
#include "library/screens/InfoPopUp.h"

#include "library/screens/CoverView.h"
#include "runtime/components/Icon.h"

using namespace runtime;

namespace library {

InfoPopUp::InfoPopUp(const ProductVo& product)
    : Dialog(product.title)
{
    auto line = body().make<View>();
    line->setLayout(row({ .gap = 3 * theme::Step, .across = Align::Center }));
    auto thumb = line->make<CoverView>();
    thumb->resizeTo(120, 160);
    thumb->setCover(product.image, product.title);

    auto facts = line->make<View>();
    facts->setLayout(column({ .gap = theme::Gap }));
    const auto fact = [&](const QString& pictogram, const QString& caption, const QString& value) {
        // Without a value the whole row is left out, sign and caption included: a book with no
        // EAN13 shows its size alone.
        if (value.isEmpty())
            return;
        auto one = facts->make<View>();
        one->setLayout(row({ .gap = theme::Step, .across = Align::Center }));
        one->make<Icon>(pictogram, 24, theme::SecondaryText);
        auto texts = one->make<View>();
        texts->setLayout(column({ .gap = 2 }));
        texts->make<Label>(caption, theme::SmallText, theme::SecondaryText);
        texts->make<Label>(value);
    };
    fact("barcode", "Code EAN", product.EAN13);
    fact("weight", "Taille", product.filesize());
    addAnswer("Fermer", false).setName("closeBtn");
}

} // namespace library
