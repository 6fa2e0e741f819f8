#pragma once

#include "engine/exercises/fill/FillDisplays.h"
#include "runtime/components/TextInput.h"

namespace engine {

// On tablets a gap is typed in a larger field over it, which the keyboard doesn't hide. All that comes into
// it is the gap's answer at once.
class EditingBox : public runtime::TextArea {
public:
    EditingBox();
    void edit(const std::shared_ptr<IFillDisplay>& gap);
    void finishComposition() { native().endComposition(); }

protected:
    void joinedStage() override;

private:
    void typed();
    void hide();

    std::weak_ptr<IFillDisplay> _gap;
};

} // namespace engine
