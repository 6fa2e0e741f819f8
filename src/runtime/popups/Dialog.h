#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Label.h"
#include "runtime/popups/Popup.h"

namespace runtime {

// A notice or a question: a title, a text, whatever else it needs, and a row of buttons.
//
//     auto question = std::make_shared<Dialog>("Déconnexion", "Voulez-vous vous déconnecter ?");
//     question->addAnswer("Non", false);
//     question->addAnswer("Oui", true);
//     question->open(*this, true);
class Dialog : public Popup {
public:
    explicit Dialog(const QString& title = {}, const QString& text = {});
    QStringList styleClasses() const override { return { "Dialog", "Popup" }; }

    void setTitle(const QString& title); // an empty title or text takes no room
    void setText(const QString& text);
    const QString& text() const { return _text->text(); }
    View& body(); // below the text, for fields and pictures: a column

    // A button that closes the dialog; one that commits stands out.
    Button& addAnswer(const QString& label, bool commits);
    View& buttons() const { return *_buttons; } // for buttons that do something else

    void open(View& owner, bool modal = false) override; // as large as what it is about

protected:
    Label& textLabel() const { return *_text; }

private:
    std::shared_ptr<Label> _title;
    std::shared_ptr<Label> _text;
    std::shared_ptr<View> _body; // none before somebody asks for it
    std::shared_ptr<View> _buttons;
};

} // namespace runtime
