/*
 * Asks a yes-or-no question and turns the way it closes into one event. "Oui" commits, while "Non"
 * and the round button close without committing; the listener on popup::Close makes CONFIRM or
 * CANCEL of that. When the application is to close, confirm() goes another way: the sheet stays,
 * changes to ClosingSkin, and CONFIRM is sent directly.
 */
#include "engine/dialogs/CloseAlert.h"

#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/Spinner.h"

using namespace runtime;

namespace engine {
namespace {

QString beginningOf(const QString& title)
{
    // A title that fits comes back unchanged, a longer one is cut at its end with an ellipsis.
    constexpr double Longest = 600; // about two lines of the question
    return QFontMetricsF(theme::font()).elidedText(title, Qt::ElideRight, Longest);
}

class ClosingSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Graphite)->fillParent();
        auto notice = make<View>();
        notice->setLayout(column({ .gap = theme::Margin, .across = Align::Center }));
        notice->centerInParent();
        notice->make<Label>("Fermeture en cours", theme::HeadingText, theme::OnGraphite);
        notice->make<Spinner>();
    }
};

} // namespace

CloseAlert::CloseAlert(const QString& question)
    : Alert(question)
{
    addButton("cancelButton", "Non").listen(pointer::Click, this, [this] { close(); });
    addButton("confirmButton", "Oui").listen(pointer::Click, this, &CloseAlert::confirm);
    listen(popup::Close, this,
        [this](Event& event) { dispatch(event.info()["commit"].toBool() ? CONFIRM : CANCEL); });
}

CloseAlert::CloseAlert(const QString& question, const QString& title)
    : CloseAlert(question.arg(beginningOf(title)))
{
}

void CloseAlert::back()
{
    if (!_closesApplication)
        Alert::back();
}

void CloseAlert::confirm()
{
    if (!_closesApplication)
        return close(true);
    showClosing();
    dispatch(CONFIRM);
}

void CloseAlert::showClosing()
{
    unlistenAll(popup::Close, this); // it is answered
    setSkin(std::make_shared<ClosingSkin>());
    // Alert has set a width of 400, which would keep the closing word from filling the parent.
    setWidth(Unset);
    fillParent();
}

} // namespace engine
