#pragma once

#include "engine/dialogs/AlertSheet.h"
#include "runtime/components/Plate.h"

namespace engine {

// Asks a question over the whole of the view it is added to, and catches every press there. Whoever shows it
// adds it, listens to it and takes it away.
class CloseAlert : public runtime::View {
public:
    inline static const runtime::EventType CONFIRM = "confirm";
    inline static const runtime::EventType CANCEL = "cancel";

    CloseAlert();

    const QString& question() const { return _sheet->text(); }
    void setQuestion(const QString& question) { _sheet->setText(question); }
    // Once confirmed, it says that the application is closing and offers nothing more. Others take the dialog
    // away when they hear CONFIRM.
    void setClosesApplication(bool closes) { _closesApplication = closes; }

private:
    void confirm();
    void showClosing();

    std::shared_ptr<runtime::Plate> _ground;
    std::shared_ptr<AlertSheet> _sheet;
    bool _closesApplication = false;
};

} // namespace engine
