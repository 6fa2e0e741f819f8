/*
 * Opens a dialog that reports a resource that couldn't be added and, given a retry, runs it when
 * the user commits.
 */
#include "engine/core/NotAdded.h"

#include "runtime/popups/Dialog.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {

void sayNotAdded(const View& place, const QString& title, std::function<void()> retry)
{
    // Off the stage nothing is shown, and retry isn't called.
    if (!place.stage())
        return;
    const auto notice = std::make_shared<Dialog>("Enregistrement impossible",
        QString("« %1 » n’a pas pu être ajouté. Vérifiez qu’il reste de la place sur l’appareil.")
            .arg(title));
    // Only with a retry is there something to give up.
    if (retry)
        notice->addAnswer("Abandonner", false);
    notice->addAnswer(retry ? "Réessayer" : "OK", true).setName("retryBtn");
    notice->listen(popup::Close, &place, [retry = std::move(retry)](Event& answer) {
        if (retry && answer.info()["commit"].toBool())
            retry();
    });
    notice->open(place.stage()->content(), true);
}

} // namespace engine
