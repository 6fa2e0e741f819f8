#pragma once

#include "engine/board/AnnotationsBoard.h"
#include "engine/media/crop/ResizableDisplayArea.h"
#include "engine/players/users/WorkView.h"

namespace engine {

// Shows a region of a page alone and large, to be arranged and drawn on.
class CropView : public WorkView {
public:
    static inline const runtime::EventType WorkChange = "workChange"; // the user has arranged or drawn

    template <class T>
    using Part = runtime::SkinPart<T>;
    Part<ResizableDisplayArea> areaDisplay{ *this, "areaDisplay", runtime::Need::Required };
    Part<runtime::ToggleButton> toggleSourceButton{ *this, "toggleSourceButton" }; // to the solutions
    Part<AnnotationsBoard> annotationsBoard{ *this, "annotationsBoard" };

    CropView();
    QStringList styleClasses() const override { return { "CropView" }; }

    void setSpecialChars(const runtime::Value& characters);
    void setShowPrintButton(bool shows); // in skins that have one

    // How the crop is arranged. Without an arrangement it is fitted into the window; null until it is there.
    runtime::Value userData() const;
    void setUserData(const runtime::Value& arrangement);
    bool isArrangedByUser() const { return _isArrangedByUser; } // since that was given
    // The drawing: an XML element; its text is taken as well.
    runtime::Value annotationsData() const;
    void setAnnotationsData(const runtime::Value& document);
    bool hasWork() const; // a drawing, or an arrangement of the user's
    void finishWriting(); // in a text of the drawing

protected:
    void showData() override;
    void showWork(const runtime::Value& work) override;
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;

private:
    runtime::Value inShownVersion(const runtime::Value& area) const;
    void arrangedByUser();
    void arrange();
    void fit();

    runtime::Value _arrangement; // as it was given
    bool _isArrangementNew = false;
    bool _isArranged = false; // or fitted: not while the pages are on their way
    bool _isArrangedByUser = false;

    bool _showPrintButton = false;

    // Given before the skin was there.
    runtime::Value _drawing, _characters;
};

} // namespace engine
