#pragma once

#include "engine/exercises/format/ExerciseContent.h"
#include "runtime/components/Button.h"
#include "runtime/components/MoveHandle.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Scroller.h"
#include "runtime/pictures/PictureView.h"

namespace engine {

// A small window with pictures, one at a time. It is as large as the picture, as far as there is room.
class ImageGallery : public runtime::Plate {
public:
    static inline const runtime::EventType Close = "close";

    ImageGallery(std::vector<ExercisePicture> pictures, bool hasCloseButton);
    void show(bool isShown);

protected:
    void joinedStage() override;

private:
    void showPicture(std::size_t index);
    void fitPicture();

    std::vector<ExercisePicture> _pictures;
    std::size_t _index = 0;
    std::shared_ptr<runtime::PictureView> _loader = std::make_shared<runtime::PictureView>();
    std::shared_ptr<runtime::Button> _previous, _next;
    std::shared_ptr<runtime::Label> _position;
    runtime::MoveHandle _handle{ *this };
};

} // namespace engine
