#pragma once

#include "engine/dialogs/Alert.h"

namespace engine {

// Asks a question over everything, and goes with the answer.
//
//     auto question = std::make_shared<CloseAlert>("Supprimer ce jeu ?");
//     question->listen(CloseAlert::CONFIRM, this, &Sets::removeSet);
//     question->open(*this, true);
class CloseAlert : public Alert {
public:
    inline static const runtime::EventType CONFIRM = "confirm";
    inline static const runtime::EventType CANCEL = "cancel"; // or it was taken away

    explicit CloseAlert(const QString& question);
    // About what the user has named: its title stands for "%1", the beginning of a very long one.
    CloseAlert(const QString& question, const QString& title);
    // The back key, which asks whether to quit, doesn't answer that, too. Once confirmed, nothing is left but
    // the word that the application is closing.
    void setClosesApplication(bool closes) { _closesApplication = closes; }

protected:
    void back() override;

private:
    void confirm();
    void showClosing();

    bool _closesApplication = false;
};

} // namespace engine
