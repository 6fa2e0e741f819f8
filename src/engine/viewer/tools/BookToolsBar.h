#pragma once

#include "engine/viewer/tools/CaptureLayer.h"
#include "runtime/components/ToggleButton.h"

namespace engine {

// The tools of the book. All but one are opened elsewhere; the capture lets a finger draw a rectangle around
// a part of the page: "SAVE_CAPTURE" tells that it is there, and disposeCapture() ends it.
class BookToolsBar : public runtime::Component {
public:
    runtime::SkinPart<runtime::Button> glossaryButton{ *this, "glossaryButton" };
    runtime::SkinPart<runtime::Button> calculatorButton{ *this, "calculatorButton" };
    runtime::SkinPart<runtime::Button> mapsButton{ *this, "mapsButton" };
    runtime::SkinPart<runtime::Button> lessonButton{ *this, "lessonButton" };
    runtime::SkinPart<runtime::ToggleButton> captureBtn{ *this, "captureBtn" };

    BookToolsBar();
    QStringList styleClasses() const override { return { "BookToolsBar" }; }

    void activateCapture(); // waits for a press anywhere on the screen
    void disposeCapture();
    void clearCaptureShape() { _capture->clear(); }
    QPointF getCaptureOriginOnStage() const { return _capture->rectangle().topLeft(); }
    QPointF getCaptureEndOnStage() const { return _capture->rectangle().bottomRight(); }
    double getCaptureWidthOnStage() const { return _capture->rectangle().width(); }
    double getCaptureHeightOnStage() const { return _capture->rectangle().height(); }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void joinedStage() override;
    QString skinState() const override; // "portrait" or "landscape"

private:
    void toggleCapture();
    void tellCapture();
    void onDrawn();

    std::shared_ptr<CaptureLayer> _capture = std::make_shared<CaptureLayer>();
};

} // namespace engine
