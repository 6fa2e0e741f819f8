#pragma once

#include "reader/shelf/BooksLibraryItemRendererCover.h"
#include "runtime/components/Button.h"

namespace reader {

// The shelf with the one book that the database holds, and the pages of its package about its makers. From
// its cover come "FILE_REQUEST", a BookImporterEvent with path and callback, and "openBookRequest".
class BooksLibrary : public runtime::Component {
public:
    runtime::SkinPart<runtime::Label> emptyLibrary{ *this, "emptyLibrary", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> authorsBtn{ *this, "authorsBtn", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> creditsBtn{ *this, "creditsBtn", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> partnersBtn{ *this, "partnersBtn", runtime::Need::Required };
    runtime::SkinPart<BooksLibraryItemRendererCover> cover{ *this, "cover" };
    runtime::SkinPart<runtime::Label> titleDisplay{ *this, "titleDisplay" };
    runtime::SkinPart<runtime::Label> authorsDisplay{ *this, "authorsDisplay" };

    BooksLibrary();
    QStringList styleClasses() const override { return { "BooksLibrary" }; }

    const runtime::Value& booksList() const { return _booksList; } // shelf items; see LibraryController
    void setBooksList(const runtime::Value& items);
    const QString& title() const { return _title; }
    const QString& authors() const { return _authors; }

protected:
    void partAdded(const runtime::PartSlot&) override { invalidateProperties(); }
    void commitProperties() override;
    QString skinState() const override { return isEnabled() ? "enabled" : "disabled"; }

private:
    runtime::Value _booksList;
    QString _title;
    QString _authors;
};

} // namespace reader
