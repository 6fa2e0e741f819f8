#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/TextInput.h"

namespace engine {

// The address of the selected text: a field, and buttons to apply and to remove it.
class LinkRow : public runtime::View {
public:
    static inline const runtime::EventType Set = "linkSet"; // the info is the address; empty: no link

    LinkRow();
    runtime::TextInput& field() const { return *_field; }

    const QString& defaultProtocol() const { return _defaultProtocol; }
    void setDefaultProtocol(const QString& protocol);
    // What is selected now has this address. Without a selection there is nothing to link.
    void showLink(const QString& address, bool hasSelection);
    void applyTyped(); // an address that was typed and not applied yet

private:
    void apply(QString address);
    void confirm();

    QString _defaultProtocol = "http://"; // shown where there is no link
    QString _address; // of the selection
    std::optional<QString> _typed; // for this selection
    std::shared_ptr<runtime::TextInput> _field;
    std::shared_ptr<runtime::Button> _confirm;
    std::shared_ptr<runtime::Button> _remove;
};

} // namespace engine
