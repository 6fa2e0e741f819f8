#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/List.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/DoubleTap.h"

namespace engine::editors {

// The first page of an editor: the documents that there are, to be opened, copied or deleted, and a button
// for a new one. The user can search them by their titles. What is new in the list is brought into sight.
class StartPage : public runtime::Component {
public:
    static inline const runtime::EventType New = "NEW_MAP";
    static inline const runtime::EventType Open = "openMap"; // info of the others: the row of the document
    static inline const runtime::EventType Copy = "COPY_MAP";
    static inline const runtime::EventType Delete = "DELETE_MAP"; // the user has been asked

    // What an editor calls its documents.
    struct Words {
        QString titleList; // above them
        QString newMap; // on the button
        QString noMaps; // while there are none
        QString untitled; // in place of a title
        QString deletion; // the question, with "%1" for the title
        QString pictogram;
    };

    template <class T>
    using Part = runtime::SkinPart<T>;
    static constexpr auto Required = runtime::Need::Required;
    Part<runtime::Button> newMapBtn{ *this, "newMapBtn", Required };
    Part<runtime::List> mapsList{ *this, "mapsList", Required };
    Part<runtime::TextInput> searchTxt{ *this, "searchTxt", Required };
    Part<runtime::Button> searchBtn{ *this, "searchBtn", Required };
    Part<runtime::Label> noMapsLabel{ *this, "noMapsLabel", Required };

    explicit StartPage(Words words);
    QStringList styleClasses() const override { return { "editors.StartPage" }; }
    const Words& words() const { return _words; }

    void setData(const runtime::Value& documents); // rows with `id` and `title`; null: none

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    void showList();
    bool isFound(const runtime::Value& document) const; // by what is searched
    void reveal(const runtime::Value& document);
    QString titleOf(const runtime::Value& document) const;
    void askToDelete(const runtime::Value& document);

    Words _words;
    runtime::Value _documents;
    runtime::OnceForTwoTaps _copyTaps;
};

} // namespace engine::editors
