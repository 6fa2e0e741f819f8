/*
 * Builds the looks of a board's note: the skin of the note, that of its text and those of its tool
 * buttons. The note's state decides which parts are seen, and its chromeColor style tints the
 * sheet, the edge and the tools. Layout cancels the zoom for the tools and remembers the zoom and
 * page it worked with; drawing compares them with the present ones and asks for a new layout when
 * they differ.
 */
#include "engine/board/PostItSkin.h"

#include "engine/board/AnnotationsBoardPostIt.h"
#include "engine/board/Placed.h"
#include "runtime/components/Icon.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

constexpr double EdgeHeight = theme::Touch;
constexpr double ResizeSize = 32;

// A sheet in the note's colour with a darker edge, on which its tools stand. They are as large as fingers
// however the page is zoomed: where the note is smaller, they stand out of it.
class AnnotationsBoardPostItSkin : public Skin {
    void build() override
    {
        wish({ .minWidth = FoldedNote.width(), .minHeight = FoldedNote.height() });
        _sheet = make<Plate>(Fill(), 3);
        _sheet->fillParent();
        _sheet->setFilters({ { .color = theme::rgb(0, 90), .blur = 8, .distance = 2 } });
        _edge = make<Plate>(Fill(), Corners(3, 3, 0, 0));
        _edge->wish({ .left = 0, .right = 0, .top = 0, .height = EdgeHeight });

        _text = part<TextArea>("textArea");
        _text->setSkinName("PostItTextSkin");
        _text->wish({ .left = 0, .right = 0, .top = EdgeHeight, .bottom = 0 });
        // Spans the whole note, text included, and is visible only while the text can't be edited.
        _dragArea = part<Plate>("dragArea");
        _dragArea->fillParent();

        _tools = make<Plate>(Fill(), 3);
        _tools->setLayout(row({ .gap = 0 }));
        // The sheet's layout leaves the tools alone, because layOut() places them by hand.
        _tools->wish({ .inLayout = false });
        // Only these four come and go with the writing state; the folding button added below isn't
        // in the list and stays.
        _writingTools = {
            addTool<Button>("deleteBtn", "DeleteBtnBoardSkin", "Supprimer la note"),
            addTool<Button>("decreaseFontSizeBtn", "DecreaseFontSizeBtnSkin", "Lettres plus petites"),
            addTool<Button>("increaseFontSizeBtn", "IncreaseFontSizeBtnSkin", "Lettres plus grandes"),
            addTool<Button>("saveBtn", "SaveBtnSkin", "Terminer"),
        };
        addTool<ToggleButton>("maxMinBtn", "MaxMinPostitBtnSkin", "Replier ou déplier");

        _corner = part<Plate>("resizeArea");
        _corner->wish({ .right = 0, .bottom = 0, .width = ResizeSize, .height = ResizeSize });
        _corner->make<Icon>("resize", 16, theme::SecondaryText)->centerInParent();
        // Gives the parts their first colours, now that all of them exist.
        styleChanged({});
    }
    template <class B>
    std::shared_ptr<B> addTool(const QString& name, const QString& look, const QString& tip)
    {
        // The button becomes a child of the tools' plate and is offered under its name, which is
        // how the note gets hold of it as a part.
        auto button = _tools->make<B>();
        button->setSkinName(look);
        button->setToolTip(tip);
        offer(name, button);
        return button;
    }
    void stateApplied() override
    {
        const bool isWritten = isIn("openAndEditable");
        _text->setVisible(!isIn("closed"));
        _text->setEditable(isWritten);
        _dragArea->setVisible(!isWritten);
        for (const auto& tool : _writingTools)
            tool->show(isWritten);
        // Hiding tools changes the preferred width of their plate, and layOut() aligns its right
        // edge by that width.
        invalidateLayout();
        _corner->setVisible(isWritten);
        if (isWritten) {
            callLater([this] {
                // The state may have changed again before this runs, and a note that is no longer
                // written mustn't take the focus.
                if (isIn("openAndEditable"))
                    _text->takeFocus();
            });
        }
    }
    void styleChanged(const QString& name) override
    {
        Skin::styleChanged(name);
        // The corner is the last part that build() makes, so once it exists the sheet, the edge
        // and the tools do too.
        if (!_corner)
            return; // not built yet
        const auto color = theme::rgb(unsigned(style("chromeColor").toNumber()));
        _sheet->setFill(color);
        // A factor of 108 divides the brightness by 1.08, so the edge stays in the note's hue.
        _edge->setFill(color.darker(108));
        _tools->setFill(color.darker(108));
    }
    // The horizontal scale up to the stage. The lower limit keeps the divisions in layOut() finite
    // when a view is scaled to nothing.
    double zoom() const { return std::max(0.01, stageTransform().m11()); }
    void layOut(QSizeF size) override
    {
        Skin::layOut(size);
        // Stored for draw(), which has to know what this layout was made for.
        _zoom = zoom();
        _page = pageAround(*this);
        _tools->setScale(1 / _zoom);
        const auto tools = _tools->preferredSize();
        // The rectangle has the unscaled size, as the scale of 1 / _zoom comes on top. At a zoom
        // of 0.5, tools of 200 by 40 cover 400 by 80 units; on a note 300 wide they start at -100,
        // so their right edge meets the note's and their lower edge that of the darker strip.
        place(*_tools,
            { { size.width() - tools.width() / _zoom, EdgeHeight - tools.height() / _zoom }, tools });
        if (_page.intersects(box())) // upright, a note may lie on the half that isn't shown
            Standing(*_tools).moveBy({}, _page);
    }
    void draw(QPainter&) override
    {
        // Zooming or scrolling the page is noticed only here. The new layout is put off until
        // later, so that the views don't move while they are being painted. It stores the new
        // values, so the next drawing finds them equal and the requests end.
        if (zoom() != _zoom || pageAround(*this) != _page) // which lays nothing out
            callLater([this] { invalidateLayout(); });
    }

    std::shared_ptr<Plate> _sheet, _edge;
    std::shared_ptr<TextArea> _text;
    std::shared_ptr<Plate> _dragArea, _corner;
    std::shared_ptr<Plate> _tools;
    std::vector<std::shared_ptr<View>> _writingTools;
    double _zoom = 1;
    QRectF _page;
};

// Written straight onto the sheet.
class PostItTextSkin : public Skin {
    void build() override
    {
        part<View>("textDisplay")->wish({ .left = 10, .right = 10, .top = 6, .bottom = 6 });
    }
};

// A button that is bare at rest, with a faint plate under the pointer and a stronger one while
// pressed. The signs are appended after the plates, to lie over them.
ButtonLook tool(const QString& name, std::vector<Layer> signs)
{
    ButtonLook look{ .name = name,
        .layers = { plate(theme::rgb(0, 20)).in(OverStates), plate(theme::rgb(0, 50)).in(DownStates) },
        .minimum = theme::Finger };
    look.layers.insert(look.layers.end(), signs.begin(), signs.end());
    return look;
}

Layer letter(const QString& letter, double size)
{
    return { .caption = letter, .textSize = size, .fill = theme::Graphite };
}

} // namespace

// Registers skins and button looks under the names that build() uses. The folding button has two
// signs for opposite states: a minus until it's selected, then a plus.
void addPostItSkins()
{
    once([] {
        skins::add<AnnotationsBoardPostItSkin>("AnnotationsBoardPostItSkin");
        skins::add<PostItTextSkin>("PostItTextSkin");
        looks::add({
            tool("DecreaseFontSizeBtnSkin", { letter("A−", 14) }),
            tool("IncreaseFontSizeBtnSkin", { letter("A+", 18) }),
            tool("DeleteBtnBoardSkin", { sign("remove", theme::Graphite, 20) }),
            tool("SaveBtnSkin", { sign("check", theme::Graphite, 20) }),
            tool("MaxMinPostitBtnSkin",
                { sign("minus", theme::Graphite, 20).in(~SelectedStates),
                    sign("plus", theme::Graphite, 20).in(SelectedStates) }),
        });
        StyleSheet::shared().addDefaults({ { "AnnotationsBoardPostIt", "AnnotationsBoardPostItSkin" } });
    });
}

} // namespace engine
