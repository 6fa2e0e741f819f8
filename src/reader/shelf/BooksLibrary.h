#pragma once

#include "runtime/components/Button.h"

namespace reader {

// The shelf with the one book that the database holds. Its cover sends up "FILE_REQUEST", a
// BookImporterEvent with path and callback, and "openBookRequest" when it is clicked.
class BooksLibrary : public runtime::Component {
public:
    runtime::SkinPart<runtime::View> emptyLibrary{ *this, "emptyLibrary", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> authorsBtn{ *this, "authorsBtn", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> creditsBtn{ *this, "creditsBtn", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> partnersBtn{ *this, "partnersBtn", runtime::Need::Required };

    QStringList styleClasses() const override { return { "BooksLibrary" }; }

    const runtime::Value& booksList() const { return _booksList; }
    void setBooksList(runtime::Value items);
    const QString& title() const { return _title; }
    const QString& authors() const { return _authors; }

protected:
    void commitProperties() override;
    QString skinState() const override { return isEnabled() ? "enabled" : "disabled"; }

private:
    runtime::Value _booksList;
    QString _title;
    QString _authors;
};

} // namespace reader
