/*
 * Fills a popup with a column: title, text, a body made on demand, and a row of buttons. An answer
 * button closes the dialog, and listeners learn the choice from the Close event.
 */
#include "runtime/popups/Dialog.h"

namespace runtime {
namespace {

constexpr double LeastWidth = 320;
constexpr double LongestLine = 440; // longer ones are hard to read

void say(Label& label, const QString& text)
{
    label.setText(text);
    label.show(!text.isEmpty());
}

} // namespace

Dialog::Dialog(const QString& title, const QString& text)
{
    wish({ .minWidth = LeastWidth });
    content().setLayout(column({ .gap = theme::Gap, .across = Align::Stretch }));

    _title = content().make<Label>(QString(), theme::HeadingText);
    _title->setWeight(QFont::Bold);
    _text = content().make<Label>();
    for (const auto& label : { _title, _text }) {
        label->setMaxLines(0);
        label->wish({ .maxWidth = LongestLine });
    }
    _buttons = content().make<View>();
    _buttons->setLayout(
        row({ .gap = theme::Step, .padding = { 0, theme::Step, 0, 0 }, .along = Align::End }));

    // The labels were made empty; going through the setters hides those that stay so.
    setTitle(title);
    setText(text);
}

void Dialog::setTitle(const QString& title)
{
    say(*_title, title);
}

void Dialog::setText(const QString& text)
{
    say(*_text, text);
}

View& Dialog::body()
{
    if (!_body) {
        _body = std::make_shared<View>();
        _body->setLayout(column({ .gap = theme::Step, .across = Align::Stretch }));
        // The title is child 0, the text 1 and the buttons 2, so the body pushes the buttons to 3.
        content().insert(2, _body);
    }
    return *_body;
}

void Dialog::open(View& owner, bool modal)
{
    growLike(owner);
    Popup::open(owner, modal);
}

Button& Dialog::addAnswer(const QString& label, bool commits)
{
    auto button = _buttons->make<Button>(label, commits ? "accent" : "");
    // The choice arrives as `commit` in the info of popup::Close. The back key closes with false
    // as well, just like an answer that doesn't commit.
    button->listen(pointer::Click, this, [this, commits] { close(commits); });
    return *button;
}

} // namespace runtime
