#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/pictures/PictureView.h"

namespace engine {

// The picture of a section, whole in its place and never enlarged. The book is asked for it when its turn
// comes, since all pictures of a screen at once would hold up a frame.
class SectionPicture : public runtime::View {
public:
    explicit SectionPicture(QSizeF room);

    void setAsset(const runtime::Value& asset); // what was shown before goes at once
    void setPlaceholder(bool isShown, const QString& text); // in place of a picture

private:
    friend class PictureTurns;

    void load();
    void fit();

    runtime::Value _asset;
    bool _isWaiting = false;
    std::shared_ptr<runtime::PictureView> _picture = make<runtime::PictureView>();
    std::shared_ptr<runtime::Plate> _frame;
    std::shared_ptr<runtime::Plate> _placeholder;
    std::shared_ptr<runtime::Label> _text;
};

} // namespace engine
