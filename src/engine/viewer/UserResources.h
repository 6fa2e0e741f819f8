#pragma once

#include "runtime/components/SkinPart.h"
#include "runtime/views/DragDrop.h"

namespace engine {

class BookViewerView;

// What the user adds to the book and places on its pages, from the reader screen: parts of a page, files,
// recordings, web links, and the resources that are dragged onto the page. Asks for their names and tells the
// core.
class UserResources : public runtime::Owner {
public:
    explicit UserResources(BookViewerView& screen)
        : _screen(screen)
    {
    }

    void partAdded(const runtime::PartSlot& part); // of the screen
    void setRecord(const runtime::Value& record); // of what is captured, as the core has made it

private:
    void saveCapture();
    void saveFile(const char* title, const runtime::Value& record, const QString& name);
    void askForName(const char* title, const char* subtitle, bool isCapture);
    void store();
    void endSaving();

    void askForLink();
    void storeLink();
    void endLink();

    void onDragEnter(runtime::DragEvent& event);
    void onDrop(runtime::DragEvent& event);

    BookViewerView& _screen;
    runtime::Value _resourceProperties; // of what is being saved
};

} // namespace engine
