#pragma once

#include "reader/tools/Calcolatrice.h"
#include "runtime/components/Button.h"
#include "runtime/components/Label.h"
#include "runtime/components/MoveHandle.h"

namespace reader {

// A small calculator that lies over the page and can be pulled aside by its top. Its user places it, and
// takes it away when it hears CLOSE. It hears the keyboard until something else is typed in.
class Calc : public runtime::View {
public:
    inline static const runtime::EventType CLOSE = "close";
    inline static const runtime::EventType CLOSE_CALC = "CLOSE_CALC"; // bubbles, after CLOSE

    Calc();

    const QString& text() const { return _txt->text(); } // what the display shows
    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    void joinedStage() override;

private:
    void addDisplay();
    void addKeys();
    void azione(int code);
    void onKey(runtime::KeyEvent& key);
    void onClose();

    Calcolatrice _calcolatrice;
    std::shared_ptr<runtime::Label> _txt;
    runtime::MoveHandle _handle{ *this };
};

} // namespace reader
