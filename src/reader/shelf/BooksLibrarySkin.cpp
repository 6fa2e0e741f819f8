/*
 * Builds the shelf at a fixed design size and scales the whole of it to the room there is.
 * BooksLibrary finds its parts through the names given to offer(), so these must match the names
 * of its SkinPart members. The page buttons work within the skin: a click shows a file of the
 * package in _page, without the component taking part. addShelfSkins registers the skins and makes
 * this one the default for the style class "BooksLibrary".
 */
#include "reader/shelf/BooksLibrarySkin.h"

#include "reader/shelf/BooksLibrary.h"
#include "reader/shelf/CreditsButtonSkin.h"
#include "reader/shelf/PackagePage.h"
#include "runtime/components/Spinner.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace reader {
namespace {

constexpr QSizeF Design{ 920, 690 };
constexpr QRectF CoverPlace{ 40, 40, 420, 610 };
constexpr QRectF TextPlace{ 500, 40, 380, 610 };

void put(View& view, const QRectF& place)
{
    view.moveTo(place.topLeft());
    view.resizeTo(place.size());
}

// The cover on the left, what there is to say and to read about the book beside it.
class BooksLibrarySkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Backdrop)->fillParent();
        _mainGroup = make<View>();
        _mainGroup->setName("mainGroup");
        _mainGroup->resizeTo(Design);
        // layOut scales and moves the group itself, so the parent's layout must leave it alone.
        _mainGroup->wish({ .inLayout = false });

        auto cover = _mainGroup->make<BooksLibraryItemRendererCover>();
        put(*cover, CoverPlace);
        offer("cover", cover);

        auto texts = _mainGroup->make<View>();
        put(*texts, TextPlace);
        texts->setLayout(column({ .gap = theme::Gap, .along = Align::Center }));
        // Makes a text, limits it to the width of the column and offers it under its part name,
        // which is also how BooksLibrary reaches it.
        const auto label = [&](const char* name, double size, QColor color) {
            auto label = texts->make<Label>("", size, color);
            label->setMaxLines(0);
            label->wish({ .maxWidth = TextPlace.width() });
            offer(name, label);
            return label;
        };
        label("titleDisplay", theme::TitleText, theme::Text)->setWeight(QFont::Bold);
        label("authorsDisplay", theme::BodyText, theme::SecondaryText);
        // An empty view as a spacer: with the column's own gap on both sides of it, the buttons
        // stand three gaps below the authors.
        texts->make<View>()->resizeTo(1, theme::Gap);

        // The page must exist before the buttons, whose listeners are registered on it. It is made
        // after the cover and the texts so that it lies over them when it opens.
        _page = _mainGroup->make<PackagePage>();
        addPageButton(*texts, "authorsBtn", "Auteurs", "ressources/auteurs.swf");
        addPageButton(*texts, "creditsBtn", "Crédits", "ressources/credits.swf");
        addPageButton(*texts, "partnersBtn", "Partenaires", "ressources/partenaires.swf");

        auto empty
            = _mainGroup->make<Label>("Aucun livre à afficher", theme::HeadingText, theme::SecondaryText);
        empty->centerInParent();
        offer("emptyLibrary", empty);

        // "disabled" is what BooksLibrary::skinState gives while the shelf isn't enabled; the veil
        // and its spinner belong to that state alone.
        partIn<Plate>({ "disabled" }, {}, [](Plate& busy) {
            busy.setFill(theme::rgb(0xF0F0F0, 200));
            busy.fillParent();
            busy.make<Spinner>()->centerInParent();
        });
    }

    void addPageButton(View& column, const char* name, const QString& caption, const QString& file)
    {
        auto button = column.make<Button>(caption);
        button->setSkinName("CreditsButtonSkin");
        button->listen(pointer::Click, _page.get(), [this, file] { _page->show(file); });
        offer(name, button);
    }

    void layOut(QSizeF size) override
    {
        Skin::layOut(size);
        // The shelf shrinks but never grows beyond its design. In 460 by 690 the factors are 1,
        // 0.5 and 1, so the scale is 0.5; the group then measures 460 by 345 and is moved down by
        // 172.5 to the middle.
        const auto scale = std::min({ 1.0, size.width() / Design.width(), size.height() / Design.height() });
        const auto spare = (size - Design * scale) / 2;
        _mainGroup->setScale(scale);
        _mainGroup->moveTo(spare.width(), spare.height());
    }

    std::shared_ptr<View> _mainGroup;
    std::shared_ptr<PackagePage> _page;
};

} // namespace

void addShelfSkins()
{
    once([] {
        skins::add<BooksLibrarySkin>("BooksLibrarySkin");
        skins::add<CreditsButtonSkin>("CreditsButtonSkin");
        StyleSheet::shared().addDefaults({ { "BooksLibrary", "BooksLibrarySkin" } });
    });
}

} // namespace reader
