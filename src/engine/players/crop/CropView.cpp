/*
 * Shows the region as an area that can be moved and scaled, under a board for drawing. New data or
 * a new arrangement just sets a flag, and commitProperties then hands the area over once for both.
 * A given arrangement is applied as it is; without one, the area is fitted to its frame when its
 * pictures are complete. What is set before the board exists is kept and passed on when the board
 * is added.
 */
#include "engine/players/crop/CropView.h"

#include "engine/players/crop/CropViewSkin.h"
#include "engine/requests/StoredDocument.h"
#include "runtime/components/EditableText.h"

#include <cmath>

using namespace runtime;

namespace engine {

CropView::CropView()
{
    addCropViewSkins();
}

void CropView::partAdded(const PartSlot& part)
{
    WorkView::partAdded(part);
    if (part == areaDisplay) {
        areaDisplay->listen(picture::Complete, this, &CropView::fit);
        // Changes whose info is false don't mark the arrangement as the user's, and the mediator
        // then has none to store.
        areaDisplay->listen(ResizableDisplayArea::DataChange, this, [this](Event& event) {
            if (event.info().toBool())
                arrangedByUser();
        });
        areaDisplay->listen(ResizableDisplayArea::Clear, this, [this] {
            // The order matters: setUserData takes the user's mark away, and arrangedByUser sets
            // it again. The null has the crop fitted anew.
            setUserData(nullptr);
            arrangedByUser();
        });
    } else if (part == toggleSourceButton) {
        // Starts from the area's present data, so its position and scaling stay and just the pages
        // are exchanged.
        toggleSourceButton->listen(
            pointer::Click, this, [this] { areaDisplay->setData(inShownVersion(areaDisplay->data())); });
    } else if (part == annotationsBoard) {
        for (const auto& change : { AnnotationsEvent::ANNOTATIONS_UPDATE, text::Change })
            annotationsBoard->listen(change, this, [this] { dispatch(WorkChange); });
        setSpecialChars(_characters);
        setAnnotationsData(_drawing);
    }
}

void CropView::setSpecialChars(const Value& characters)
{
    _characters = characters;
    if (annotationsBoard)
        annotationsBoard->setSymbolsList(characters);
}

void CropView::setShowPrintButton(bool shows)
{
    _showPrintButton = shows;
    invalidateSkinState();
}

// ---- The crop

// Another crop: nothing of the one before stays.
void CropView::showData()
{
    areaDisplay->deactivateMouseInteraction();
    if (toggleSourceButton)
        toggleSourceButton->setSelected(false);
    // Makes the next commit set up the area even if no arrangement is given for this crop.
    _isArrangementNew = true;
    invalidateSkinState();
}

QString CropView::skinState() const
{
    const bool hasSolutions
        = data().has("displayAreaSourceCorrect") || data().has("displayAreaSourceCorrect2");
    const QString state = hasSolutions ? "zoomCorrect" : "normal";
    return _showPrintButton ? state + "WithPrint" : state;
}

// With the pages or, where there are such, with their solutions, as the button for them says.
Value CropView::inShownVersion(const Value& area) const
{
    auto shown = area.deepCopy();
    const bool areSolutions = toggleSourceButton && toggleSourceButton->isSelected();
    for (const QString page : { "", "2" }) {
        const auto solutions = data()["displayAreaSourceCorrect" + page];
        // Each page is decided by itself: with the button on and a solution just for the second,
        // displayAreaSource2 gets the solution and displayAreaSource keeps its page.
        const bool isSolution = areSolutions && solutions.isTruthy();
        shown.set("displayAreaSource" + page, isSolution ? solutions : data()["displayAreaSource" + page]);
    }
    return shown;
}

// ---- How it is arranged

Value CropView::userData() const
{
    // Until the commit the area still has its former arrangement, so the new one is returned as it
    // was given.
    if (_isArrangementNew)
        return _arrangement;
    return _isArranged ? areaDisplay->arrangement() : Value(nullptr);
}

void CropView::setUserData(const Value& arrangement)
{
    _arrangement = arrangement;
    _isArrangementNew = true;
    _isArrangedByUser = false;
    invalidateProperties();
}

void CropView::arrangedByUser()
{
    _isArrangedByUser = true;
    dispatch(WorkChange);
}

void CropView::commitProperties()
{
    WorkView::commitProperties();
    // Cleared as it is read, so commits for other reasons leave the area as the user has it.
    if (std::exchange(_isArrangementNew, false))
        arrange();
}

void CropView::arrange()
{
    const bool isThere = data()["displayAreaSource"].isTruthy();
    areaDisplay->setVisible(isThere);
    // Stays false without an arrangement, which tells fit to do its work.
    _isArranged = isThere && _arrangement.isObject();
    if (!isThere)
        return;
    auto area = inShownVersion(data());
    if (_isArranged) {
        for (const auto* key : ResizableDisplayArea::Arrangement) {
            // A key that gives no finite number keeps the value from the crop's data.
            if (const auto number = _arrangement[key].toNumber(); std::isfinite(number))
                area.set(key, number);
        }
    }
    areaDisplay->setData(area);
}

// As large as its frame allows, in the middle. What it does completes the area again.
void CropView::fit()
{
    // Leaves a given arrangement alone, and stops the second Complete from scaling once more.
    if (std::exchange(_isArranged, true))
        return;
    const auto room = areaDisplay->parent()->size();
    const auto box = areaDisplay->mainContainer->size();
    // The smaller ratio lets both sides fit: a room of 800 x 600 and a box of 400 x 200 give
    // min(2, 3) = 2.
    const auto scale = std::min(room.width() / box.width(), room.height() / box.height());
    auto area = areaDisplay->data();
    // The factor is relative to the present scaling: 0.5 becomes 1 in that example.
    area.set("displayAreaScaling", area["displayAreaScaling"].toNumber() * scale);
    // Half of the room left over, rounded to whole numbers: (800 - 2 * 400) / 2 = 0 here, and (600
    // - 2 * 200) / 2 = 100 below.
    area.set("containerPosX", std::floor((room.width() - scale * box.width()) / 2 + 0.5));
    area.set("containerPosY", std::floor((room.height() - scale * box.height()) / 2 + 0.5));
    areaDisplay->setData(area);
}

// ---- What is drawn on it

Value CropView::annotationsData() const
{
    // Without a board the kept drawing is returned, so nothing is lost before the skin is there.
    return annotationsBoard ? Value(annotationsBoard->annotationsData().toXML()) : _drawing;
}

void CropView::setAnnotationsData(const Value& document)
{
    _drawing = document::xml(document);
    if (annotationsBoard)
        annotationsBoard->setAnnotationsData(_drawing.toXml());
}

bool CropView::hasWork() const
{
    // An arrangement that was loaded counts as well, but one that was merely fitted doesn't.
    return _isArrangedByUser || _arrangement.isObject()
        || (annotationsBoard && !annotationsBoard->annotationsData().isSame({}));
}

void CropView::finishWriting()
{
    if (annotationsBoard)
        annotationsBoard->closeTextEditor();
}

void CropView::showWork(const Value& work)
{
    setAnnotationsData(work["annotations"]);
    setUserData(work["userData"]);
}

} // namespace engine
