#pragma once

#include "runtime/components/MoveHandle.h"
#include "runtime/components/Plate.h"

namespace engine {

// Keys for letters and signs that the keyboard lacks. It is moved by its frame, and leaves the focus to the
// text.
class KeyPad : public runtime::Plate {
public:
    static inline const runtime::EventType Change = "change"; // a key was pressed
    static inline const runtime::EventType Closed = "closed";

    KeyPad();
    void setChars(const QString& chars); // between commas
    void close();
    const QString& selectedChar() const { return _selectedChar; }

private:
    std::shared_ptr<runtime::View> _keys;
    QString _chars;
    QString _selectedChar;
    runtime::MoveHandle _handle{ *this };
};

} // namespace engine
