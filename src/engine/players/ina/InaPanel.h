#pragma once

#include "runtime/components/Button.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/values/Value.h"

namespace engine {

// What is known of a clip from a broadcaster's archive.
struct InaVO {
    InaVO() = default;
    explicit InaVO(const runtime::Value& clip);

    QString titre;
    QString diffuseur, date_diffusion, duree;
    QString logo; // the address of a picture
    QString logourl, en_savoir_plus; // addresses of the net
};

// Who broadcast the clip, and when; the logo and the button lead to more about it.
class InaPanel : public runtime::View {
public:
    static constexpr double Height = 50;

    InaPanel();
    void setInaData(const InaVO& clip);

private:
    InaVO _clip;
    std::shared_ptr<runtime::PictureView> _image;
    std::shared_ptr<runtime::Label> _title;
    std::shared_ptr<runtime::Label> _details;
    std::shared_ptr<runtime::Button> _inaBtn;
};

} // namespace engine
