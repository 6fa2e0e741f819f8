#pragma once

#include "runtime/components/Button.h"
#include "runtime/pictures/PictureView.h"

namespace engine {

// Shows a region of a page, or of two side by side, cut out, turned and scaled. Once it may be edited,
// fingers move its box, cut its edges and pull its corner to scale it. What is shown and what fingers have
// done is all in one object, which stays the caller's own:
//
//     displayAreaSource, displayAreaSource2                   the files of the pages, left and right
//     displayAreaX, displayAreaY                              the region, in fractions of a page
//     displayAreaPercentWidth, displayAreaPercentHeight
//     displayAreaRotation                                     degrees, counter-clockwise
//     displayAreaScaling
//     leftClip, rightClip, topClip, bottomClip                cut off the region, in the page's units
//     containerPosX, containerPosY                            the box in this area
//     showDeleteIcon
class ResizableDisplayArea : public runtime::Component {
public:
    // picture::Complete: the pages are there and the box has its size. picture::Error: a page can't be read.
    static inline const runtime::EventType DataChange = "dataChange"; // info: by fingers, else by the caller
    static inline const runtime::EventType InteractionChange = "interactionChange";
    static inline const runtime::EventType Clear = "clear"; // its buttons ask, and do nothing themselves
    static inline const runtime::EventType Cancel = "cancel";

    template <class T>
    using Part = runtime::SkinPart<T>;
    static constexpr auto Required = runtime::Need::Required;

    Part<runtime::PictureView> swfLoader{ *this, "swfLoader", Required };
    Part<runtime::PictureView> swfLoader2{ *this, "swfLoader2", Required };
    Part<runtime::View> mainContainer{ *this, "mainContainer", Required }; // the box
    Part<runtime::View> dragArea{ *this, "dragArea", Required };
    Part<runtime::View> topSensibleArea{ *this, "topSensibleArea", Required };
    Part<runtime::View> bottomSensibleArea{ *this, "bottomSensibleArea", Required };
    Part<runtime::View> leftSensibleArea{ *this, "leftSensibleArea", Required };
    Part<runtime::View> rightSensibleArea{ *this, "rightSensibleArea", Required };
    Part<runtime::View> resizeArea{ *this, "resizeArea", Required };
    Part<runtime::View> horizontalGuide{ *this, "horizontalGuide", Required };
    Part<runtime::View> verticalGuide{ *this, "verticalGuide", Required };
    Part<runtime::Button> resetButton{ *this, "resetButton", Required };
    Part<runtime::Button> deleteButton{ *this, "deleteButton", Required };
    Part<runtime::Button> activateButton{ *this, "activateButton", Required };

    ResizableDisplayArea();
    QStringList styleClasses() const override { return { "ResizableDisplayArea" }; }

    const runtime::Value& data() const { return _data; }
    void setData(const runtime::Value& data); // throws std::invalid_argument when it names no page
    // The part of it that fingers make: scaling, place and cuts.
    static constexpr const char* Arrangement[] = { "displayAreaScaling", "containerPosX", "containerPosY",
        "topClip", "bottomClip", "leftClip", "rightClip" };
    runtime::Value arrangement() const;

    void activateMouseInteraction() { setInteractive(true); }
    void deactivateMouseInteraction() { setInteractive(false); }
    bool isInteractive() const { return _isInteractive; }

    // A finger takes hold of a grip: also one that came down on a handle beside it.
    void take(const runtime::View& grip, const runtime::PointerEvent& press);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    void styleChanged(const QString& name) override;

private:
    struct Edge;
    static const Edge Edges[];

    double number(const char* key) const { return _data[key].toNumber(); }
    QRectF boxArea() const;

    void load(runtime::PictureView& page, const runtime::Value& source, bool isSameData);
    void loaded(const runtime::PictureView& page);
    void failed(runtime::PictureView& page, const runtime::Event& error);
    void showData(bool isSameData);
    void showPages();
    void placeBox();

    void setInteractive(bool isInteractive);
    void showInteraction();
    void onPress(const runtime::PointerEvent& press);
    void follow(const runtime::PointerEvent& press, std::function<void(QPointF)> moved,
        std::function<void()> released = {});
    void finish();

    void moveBox(QPointF corner);
    double pulledTo(const Edge& edge, QPointF pointer) const;
    void showGuides(const QPointF& corner, bool isAcross, bool isDown);
    void cut(const Edge& edge);
    QPointF pulledCorner(QPointF pointer) const;

    runtime::Value _data;
    bool _isShown = false; // in the parts of this skin
    std::vector<const runtime::PictureView*> _loading;
    bool _isInteractive = false;
    runtime::PointerDrag _gesture{ *this };
    QPointF _guides;
};

} // namespace engine
