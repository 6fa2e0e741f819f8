/*
 * Builds the views of the panel and of a collection, and registers them with the looks of their
 * buttons. The skins hold no logic of the search: they make the parts and offer them by name to
 * the component, which fills them and listens to them. In the panel, the filters, results and
 * drawer share one scaled body, and shareRoom() divides its width anew when the window or the
 * drawer changes size. addPanelSkins() must have run before such a component looks for its skin.
 */
#include "engine/panel/PanelSkins.h"

#include "engine/panel/HelpPopup.h"
#include "engine/panel/ResourcesPanelViewer.h"
#include "engine/players/frame/WindowSkin.h"
#include "runtime/components/Icon.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"
#include "runtime/looks/CommonLooks.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine::panel {
namespace {

using enum ButtonState;

constexpr double ListWidth = 340;
constexpr double LeastRoom = 440; // for filters and results; an open drawer covers them where there is less
constexpr double ClosedDrawer = 5;

// A dark list below a button of the filters.
std::shared_ptr<List> addList(View& column, double height)
{
    // The plate has a layout, so it takes the size of the list in it. The list grows with its rows
    // up to the given height and scrolls from there on. It is the list that is returned, to be
    // offered as a part.
    auto ground = column.make<Plate>(theme::Graphite, theme::Corner);
    ground->setLayout(runtime::column());
    auto list = ground->make<List>();
    list->wish({ .width = ListWidth, .maxHeight = height });
    return list;
}

std::shared_ptr<Label> addMessage(View& lines, const char* text, double size, QColor color)
{
    auto label = lines.make<Label>(text, size, color);
    label->setMaxLines(0);
    label->setAlign(Qt::AlignHCenter | Qt::AlignTop);
    // Longer texts break into lines at this width and don't run across the whole panel.
    label->wish({ .maxWidth = 420 });
    return label;
}

// In place of results: what there is none of, and what to do about it.
void fillMessage(View& message, const char* pictogram, const char* title, const char* text)
{
    message.setLayout(column({ .gap = theme::Gap, .across = Align::Center }));
    message.centerInParent();
    message.make<Icon>(pictogram, 64, theme::Hairline);
    addMessage(message, title, theme::HeadingText, theme::Text);
    addMessage(message, text, theme::BodyText, theme::SecondaryText);
}

// ---- The panel: the filters in a line, below them what they find, and the drawer beside both.

class ResourcesViewSkin : public WindowSkin {
    void build() override;
    void layOut(QSizeF size) override;

    void addFilters(View& line);
    void addOrigins();
    void addTypes();
    void addResults(View& column);
    void addTools();
    void shareRoom();

    std::shared_ptr<View> _body; // grown for dense screens
    std::shared_ptr<View> _contentGroup;
    std::shared_ptr<ResourcesSidePanel> _drawer;
    // The popups belong to the skin and not to the body's layout. They exist before build(), so
    // the buttons can be tied to them as soon as these are made.
    std::shared_ptr<Callout> _origins = std::make_shared<Callout>();
    std::shared_ptr<Callout> _types = std::make_shared<Callout>();
    std::shared_ptr<HelpPopup> _help = std::make_shared<HelpPopup>();
};

void ResourcesViewSkin::build()
{
    // First, because the bar and the content area filled below are used through tools() and
    // content().
    WindowSkin::build();
    addTools();
    _body = content().make<View>();
    _body->setScale(scaleFactor());
    _contentGroup = _body->make<View>();
    // No right edge and no width here: shareRoom() sets the width.
    _contentGroup->wish({ .left = 0, .top = 0, .bottom = 0 });
    offer("contentGroup", _contentGroup);

    auto lines = _contentGroup->make<View>();
    lines->fillParent();
    lines->setLayout(column({ .gap = 0 }));
    auto filters = lines->make<View>();
    filters->wish({ .percentWidth = 100 });
    filters->setLayout(row({ .padding = { 16, 8, 8, 8 }, .across = Align::Center }));
    addFilters(*filters);
    addResults(*lines);

    // Made after the content group, so that it lies above it where the two overlap.
    _drawer = _body->make<ResourcesSidePanel>(ClosedDrawer);
    _drawer->wish({ .right = 0, .top = 0, .bottom = 0 });
    // The drawer changes its width by itself, without a layOut() of the window, so the room has to
    // be shared out again here too.
    _drawer->listen(view::Resize, this, &ResourcesViewSkin::shareRoom);
    offer("resourceSidePanel", _drawer);
    for (const auto& filters : { _origins, _types })
        filters->listen(popup::Open, _drawer.get(), &ResourcesSidePanel::collapse); // for more results
}

void ResourcesViewSkin::layOut(QSizeF size)
{
    WindowSkin::layOut(size);
    // The body is drawn enlarged, so its own size must be smaller by the same factor to fill the
    // content area: 1200 at a factor of 1.5 makes 800.
    _body->resizeTo(content().width() / scaleFactor(), content().height() / scaleFactor());
    shareRoom();
}

void ResourcesViewSkin::shareRoom()
{
    // A body of 1000 with a drawer of 300 leaves 700. With a body of 600 the rest would be 300, so
    // the group keeps 440 and the drawer covers 140 of it. A body of 400 is narrower than the
    // least room, and the group gets just these 400.
    const auto room = std::max(LeastRoom, _body->width() - _drawer->width());
    _contentGroup->wish({ .width = std::min(room, _body->width()) });
}

void ResourcesViewSkin::addTools()
{
    // A template, so that the button comes back as the type it was given as: greet() needs a
    // ToggleButton, not a mere Button.
    const auto add = [this]<class B>(
                         std::shared_ptr<B> button, const char* name, const char* look, const char* toolTip) {
        button->setSkinName(look);
        button->setToolTip(toolTip);
        offer(name, tools().add(button));
        return button;
    };
    add(std::make_shared<Button>(), "deleteButton", "panel.DeletePersonalResourcesButton",
        "Supprimer mes ressources choisies");
    const auto help = add(std::make_shared<ToggleButton>(), "helpBtn", "panel.HelpTbSkin", "Aide");
    _help->setToggle(*help);
    // The help opens beside its button, so the greeting waits until the whole view has been
    // created.
    listen(view::CreationComplete, this, [this, help = help.get()] { _help->greet(*help); });
}

void ResourcesViewSkin::addFilters(View& line)
{
    // Makes a button, ties it to its popup and offers it. The order of the calls is the order in
    // the line.
    const auto dropDown = [&](const char* name, const char* label, double width, Callout& list) {
        auto button = line.make<ToggleButton>(label);
        button->setSkinName("panel.DropDown");
        button->wish({ .width = width });
        list.setToggle(*button);
        offer(name, button);
    };
    dropDown("originBtn", "Sélection", 112, *_origins);
    dropDown("filesTypeBtn", "Types", 88, *_types);
    addOrigins();
    addTypes();

    auto text = line.make<TextInput>();
    text->setPrompt("Un mot");
    // The field takes what the buttons leave of the line, but no more than 420.
    text->wish({ .height = theme::Touch, .percentWidth = 100, .maxWidth = 420 });
    offer("searchTextInput", text);
    const auto sign = [&](const std::shared_ptr<Button>& button, const char* name, const char* look,
                          const char* toolTip) {
        button->setSkinName(look);
        button->setToolTip(toolTip);
        offer(name, line.add(button));
    };
    sign(std::make_shared<Button>(), "searchBtn", "panel.SearchBtn", "Chercher");
    sign(std::make_shared<ToggleButton>(), "favoritesBtn", "panel.FavoritesToggleButtonSkin", "Favoris");
}

void ResourcesViewSkin::addOrigins()
{
    auto& lists = _origins->content();
    lists.setLayout(column());
    offer("originList", addList(lists, 3 * theme::Touch));
    // Heights are counted in theme::Touch, the least height of a FilterRow: at most eleven and a
    // half such rows show at once here, and three in the list above.
    const auto chapters = addList(lists, 11.5 * theme::Touch);
    offer("originSubList", chapters);
    _origins->listen(popup::Open, chapters.get(), [list = chapters.get()] {
        // A long list may have been left elsewhere, so the chosen chapter is brought into view at
        // each opening. Below 0 nothing is chosen.
        if (list->selectedIndex() >= 0)
            list->reveal(list->selectedIndex());
    });
}

void ResourcesViewSkin::addTypes()
{
    auto& lists = _types->content();
    // Stretched, so that the button for all types becomes as wide as the list above it.
    lists.setLayout(column({ .across = Align::Stretch }));
    offer("typeList", addList(lists, 12.5 * theme::Touch));
    auto reset = lists.make<Button>("Tous les types");
    reset->setSkinName("panel.ResetTypesButton");
    offer("resetFileTypeButton", reset);
}

void ResourcesViewSkin::addResults(View& column)
{
    auto line = column.make<View>();
    line->wish({ .percentWidth = 100 });
    line->setLayout(row({ .padding = { theme::Gap, 0, theme::Gap, 0 } }));
    auto summary = line->make<Label>(QString(), theme::SmallText, theme::SecondaryText);
    summary->setMaxLines(3);
    summary->wish({ .percentWidth = 100 });
    offer("filterArgsLabel", summary);

    // The list and both messages share this view, so that a message is centred where the results
    // would be.
    auto results = column.make<View>();
    results->wish({ .percentWidth = 100, .percentHeight = 100 });
    auto list = results->make<MultiSelectionList>();
    list->fillParent();
    offer("resourcesDatagroup", list);
    // Both popups need it, as either may be open above the results. The cast relies on
    // PressOutside carrying a PointerEvent. A press beside the list isn't taken over and reaches
    // what it hit.
    for (const auto& open : { _origins, _types })
        open->listen(popup::PressOutside, this, [list = list.get()](Event& press) {
            // A tap that only closes the filter chooses nothing.
            if (list->stageBox().contains(static_cast<PointerEvent&>(press).stagePoint()))
                list->stage()->takeOverPress();
        });
    partIn<View>(
        { "noResources" }, {},
        [](View& message) {
            fillMessage(message, "search", "Aucune ressource trouvée",
                "Essayez un autre mot, une autre sélection ou tous les types.");
        },
        results.get());
    partIn<View>(
        { "noPersonali" }, {},
        [](View& message) {
            fillMessage(message, "user", "Aucune ressource personnelle trouvée",
                "Vos captures, fichiers, liens et enregistrements arrivent ici dès que vous les ajoutez au "
                "livre.");
        },
        results.get());
}

// ---- A collection: what it is, and below that all that it holds.

class CollectionPlayerSkin : public Skin {
    void build() override
    {
        // Groups of the names that CollectionPlayer::skinState() puts together. "emptyWithImage"
        // is in both, so the message and the picture show together; "normal" is in neither and has
        // just the list.
        stateGroup("emptyStates", { "empty", "emptyWithImage" });
        stateGroup("imageStates", { "normalWithImage", "emptyWithImage" });
        make<Plate>(theme::Backdrop)->fillParent(); // covers the results
        auto lines = make<View>();
        lines->fillParent();
        lines->setLayout(column({ .gap = 0 }));
        auto head = lines->make<View>();
        head->wish({ .percentWidth = 100 });
        head->setLayout(row({ .gap = theme::Gap, .padding = { 8, 8, 16, 8 } }));
        auto close = head->make<Button>();
        close->setSkinName("panel.CollectionBackButton");
        close->setToolTip("Retour");
        // This name and the others offered below must stay those of the SkinPart members in
        // CollectionPlayer, which requires all of them but the image.
        offer("closeButton", close);
        // The picture is there only while its states last, so CollectionPlayer has to cope with
        // its absence and hand over the source when it appears.
        partIn<PictureView>(
            { "imageStates" }, "image",
            [](PictureView& picture) { picture.wish({ .width = 120, .height = 90 }); }, head.get());
        addTexts(*head);

        auto results = lines->make<View>();
        results->wish({ .percentWidth = 100, .percentHeight = 100 });
        auto list = results->make<MultiSelectionList>();
        list->fillParent();
        offer("collectionList", list);
        partIn<View>(
            { "emptyStates" }, {},
            [](View& message) {
                fillMessage(message, "collection", "Collection vide",
                    "Cette collection ne contient encore aucune ressource.");
            },
            results.get());
    }

    void addTexts(View& head)
    {
        auto texts = head.make<View>();
        texts->setLayout(column({ .padding = { 0, 10, 0, 0 } }));
        texts->wish({ .percentWidth = 100 });
        auto title = texts->make<RichLabel>(RichText(), theme::HeadingText);
        // Title and description are limited in lines, so that a long text can't push the list out
        // of view.
        title->setMaxLines(2);
        auto description = texts->make<RichLabel>(RichText(), theme::SmallText, theme::SecondaryText);
        description->setMaxLines(3);
        for (const auto& text : { title, description })
            text->wish({ .percentWidth = 100 });
        offer("titleLabel", title);
        offer("descriptionLabel", description);
    }
};

// ---- Buttons

constexpr auto Lit = SelectedStates | DownStates;

// Later layers cover earlier ones, so the order is a ranking: the pressed fill over the selected
// one, that over the hovered one, and the paper below them all. Text and arrow turn light in the
// states of Lit, where the ground is dark.
ButtonLook dropDown()
{
    const auto paper = looks::plate(theme::Paper).edged({ theme::Hairline });
    // Drawn in two colours for states that exclude each other, so the dark arrow never shows below
    // the light one.
    const auto arrow
        = looks::sign("down", theme::Graphite)
              .placed({ .size = { 16, 16 }, .align = Qt::AlignRight, .margins = { 0, 0, 10, 0 } });
    const LabelLook label{ .place = looks::afterSign(12, 28) };
    auto lit = label;
    lit.states = Lit;
    lit.color = theme::OnGraphite;
    return { .name = "panel.DropDown",
        .layers = { paper, paper.filled(theme::PaperHovered).in(OverStates),
            paper.filled(theme::Graphite).in(SelectedStates), paper.filled(theme::Pressed).in(DownStates),
            arrow.in(AllStates & ~Lit), arrow.filled(theme::OnGraphite).in(Lit) },
        .labels = { label, lit },
        .minimum = { 80, theme::Touch } };
}

ButtonLook favorites()
{
    auto look = looks::onPaper("panel.FavoritesToggleButtonSkin", "star");
    // Counts on onPaper() putting its sign last. The plain star is taken out of the selected
    // states, where the full one replaces it; otherwise both would be painted there.
    look.layers.back().states = AllStates & ~SelectedStates;
    look.layers.push_back(looks::sign("starFull", theme::Accent).in(SelectedStates));
    return look;
}

ButtonLook resetTypes()
{
    const LabelLook label;
    auto underlined = label;
    underlined.states = OverStates;
    underlined.isUnderlined = true;
    // No paper of its own: the button is plain text on the popup, underlined under the pointer,
    // and gets a ground only while it is pressed.
    return { .name = "panel.ResetTypesButton",
        .layers = { looks::plate(theme::Pressed).in(DownStates) },
        .labels = { label, underlined },
        .minimum = theme::Finger };
}

} // namespace

void addPanelSkins()
{
    // Each CollectionPlayer calls this from its constructor, so repeated calls must add nothing.
    once([] {
        // These names are what the skins above give to setSkinName(); a look that isn't added here
        // can't be found by them.
        looks::add({ dropDown(), favorites(), resetTypes(), looks::onPaper("panel.SearchBtn", "search"),
            looks::onPaper("panel.CollectionBackButton", "back"),
            looks::onBar("panel.DeletePersonalResourcesButton", "remove"),
            looks::onBar("panel.HelpTbSkin", "help") });
        skins::add<ResourcesViewSkin>("panel.ResourcesViewSkin");
        skins::add<CollectionPlayerSkin>("panel.CollectionPlayerSkin");
        // The keys are style classes, such as the one CollectionPlayer::styleClasses() returns.
        // Through them a component gets its skin without naming it.
        StyleSheet::shared().addDefaults({ { "panel.ResourcesPanelViewer", "panel.ResourcesViewSkin" },
            { "panel.CollectionPlayer", "panel.CollectionPlayerSkin" } });
    });
}

} // namespace engine::panel
