#pragma once

#include "library/screens/NewMark.h"
#include "library/screens/ProductRenderer.h"

namespace library {

// A product as a row: its cover and title, with everything that can be done with it now.
class ListItemRenderer : public ProductRenderer {
public:
    ListItemRenderer();
    void refreshBtnVisibility() override;

protected:
    void fill(ProductVo& product) override;
    void joinedStage() override;
    QSizeF measure() override;
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;

private:
    void fitTo(double width);

    std::shared_ptr<runtime::View> _body = make<runtime::View>(); // grows with the row
    double _coverWidth = 150;
    std::shared_ptr<runtime::Label> _titleLbl;
    std::shared_ptr<runtime::Label> _authorsLbl;
    std::shared_ptr<NewMark> _pictoNouveau;
    std::shared_ptr<runtime::View> _progressBox;
    std::shared_ptr<runtime::Button> _infoBtn;
    std::shared_ptr<runtime::Button> _btnDL;
    std::shared_ptr<runtime::Button> _btnUpdate;
    std::shared_ptr<runtime::Button> _btnRemove;
};

} // namespace library
