#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/List.h"

namespace engine {

// The table of contents: a tap on a section opens its first page. TOGGLE_INDEX { selected: false } asks the
// screen to close it.
class BookIndex : public runtime::Component {
public:
    runtime::SkinPart<runtime::Label> titleLabel{ *this, "titleLabel" };
    runtime::SkinPart<runtime::List> list{ *this, "list" };
    runtime::SkinPart<runtime::Button> textIndexButton{ *this, "textIndexButton" }; // if the book has one

    BookIndex();
    QStringList styleClasses() const override { return { "BookIndex" }; }

    void setBookTitle(const QString& title);
    const runtime::Value& bookStructure() const { return _bookStructure; }
    void setBookStructure(const runtime::Value& sections); // each with its pages
    const runtime::Value& leftParts() const { return _leftParts; }
    void setLeftParts(const runtime::Value& parts) { _leftParts = parts; } // not yet downloaded

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;

private:
    void showSections();
    void openPressed(runtime::PointerEvent& click);
    void open(const runtime::Value& section);

    QString _bookTitle;
    runtime::Value _bookStructure;
    bool _isStructureNew = true;
    runtime::Value _textIndex; // the section that the button opens
    runtime::Value _leftParts;
};

} // namespace engine
