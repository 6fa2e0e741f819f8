/*
 * Builds the help text with its closing button, and opens it unasked when no visit has been
 * recorded. greet() records the visit in a file in the local store; from then on the popup opens
 * only through its button. The line about that button is kept in _readAgain, so that it can be
 * shown for the greeting and hidden once the popup has closed.
 */
#include "engine/panel/HelpPopup.h"

#include "books/DBUtil.h"
#include "books/PathUtil.h"
#include "runtime/components/Icon.h"
#include "runtime/system/Files.h"
#include "runtime/values/Json.h"

#include <QFile>

using namespace runtime;

namespace engine::panel {
namespace {

constexpr double Width = 400;

QString visitFile()
{
    // That this file exists is what counts; the date in it isn't read here.
    return books::PathUtil::getInstance().localStore() + "/resources-panel.json";
}

std::shared_ptr<View> addLine(View& lines, const char* pictogram, const char* text)
{
    auto line = lines.make<View>();
    line->setLayout(row({ .gap = 12, .across = Align::Center }));
    line->wish({ .percentWidth = 100 });
    line->make<Icon>(pictogram, 28, theme::Accent);
    auto label = line->make<Label>(text);
    label->setMaxLines(0);
    label->wish({ .percentWidth = 100 });
    return line;
}

} // namespace

HelpPopup::HelpPopup()
    : Callout(Side::End)
{
    auto lines = content().make<View>();
    lines->setLayout(column({ .gap = 16, .padding = { 12, 12, 12, 12 } }));
    lines->wish({ .width = Width });
    lines->make<Label>("Trouver une ressource", theme::HeadingText)->setWeight(QFont::Bold);
    addLine(
        *lines, "filter", "Choisissez un chapitre et des types de ressources, ou vos propres ressources.");
    addLine(*lines, "search", "Cherchez un mot du titre.");
    addLine(*lines, "play", "Touchez deux fois une ressource pour l’ouvrir.");
    addLine(
        *lines, "check", "Touchez-en une ou plusieurs pour les choisir, puis glissez-les dans le tiroir.");
    addLine(*lines, "remove", "Vos propres ressources peuvent être supprimées.");
    _readAgain = addLine(*lines, "help", "Ce bouton rouvre cette aide à tout moment.");
    auto close = lines->make<Button>("Compris", "accent");
    close->setName("closeBtn");
    close->wish({ .percentWidth = 100 });
    // The local variable close is the button, so the popup's own method needs this->.
    close->listen(pointer::Click, this, [this] { this->close(); });
    listen(popup::Close, this, [this] { _readAgain->show(false); });
}

void HelpPopup::greet(ToggleButton& helpButton)
{
    if (QFile::exists(visitFile()))
        return;
    // Written before the popup opens, so the greeting counts as seen even if the program ends
    // while it is open.
    writeFile(visitFile(),
        json::write(Value::object({ { "visitDate", books::DBUtil::stringifyUTCDate() } })).toUtf8());
    _readAgain->show(true);
    open(helpButton);
}

} // namespace engine::panel
