#pragma once

#include "runtime/pictures/PictureView.h"

namespace engine {

// The sign of a resource's learning type, a film or an exercise. It asks the reader host for it, as soon as
// it is on the stage.
class LearningTypeSign : public runtime::PictureView {
public:
    enum class Ink { Black, White }; // white ones want a dark ground

    explicit LearningTypeSign(Ink ink = Ink::White)
        : _ink(ink)
    {
    }
    void setLearningType(const runtime::Value& id); // without a sign of its own the view stays empty

protected:
    void joinedStage() override;

private:
    void request();

    Ink _ink;
    runtime::Value _learningType;
    bool _isNew = false; // the host hasn't been asked for it yet
};

} // namespace engine
