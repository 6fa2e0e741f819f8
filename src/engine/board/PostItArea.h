#pragma once

#include "engine/board/AnnotationsBoardPostIt.h"
#include "engine/board/Placed.h"

namespace engine {

// The notes of a board.
class PostItArea : public runtime::View {
public:
    void setScale(const BoardScale& scale);
    void clear();
    void add(const std::shared_ptr<AnnotationsBoardPostIt>& note, const NoteRecord& record);
    std::vector<NoteRecord> records() const;
    QRectF area() const; // around all of them
    bool isNoteAt(QPointF point) const;

private:
    void drop(runtime::Event& event);

    struct Note {
        std::shared_ptr<AnnotationsBoardPostIt> view;
        NoteRecord read; // in the document
        NoteRecord shown; // as the note itself told it then
        Placed place;
    };
    NoteRecord recordOf(const Note& note) const;

    std::vector<Note> _notes;
    BoardScale _scale;
};

} // namespace engine
