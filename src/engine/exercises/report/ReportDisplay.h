#pragma once

#include "runtime/components/Component.h"
#include "runtime/components/List.h"
#include "runtime/popups/Callout.h"

namespace engine {

// A badge that shows how a class did, in eighths. A tap opens the list of its pupils; who is chosen there is
// told by EXERCISE_USER_VIEW_REQUEST.
class ReportDisplay : public runtime::Component {
public:
    enum class Size { Item, Exercise };

    // `itemAverage` from 0 to 1, and `usersList` of { nome, cognome, report }.
    ReportDisplay(Size size, const runtime::Value& data);
    QStringList styleClasses() const override { return { "ReportDisplay" }; }

    static int eighths(double average); // 0 only for nobody, 8 only for all
    bool hits(QPointF point) const override;

protected:
    void draw(QPainter& painter) override;
    void leftStage() override { _popup->close(); }

private:
    void choose();

    int _eighths;
    std::vector<runtime::Value> _usersList;
    int _chosen = -1;
    std::shared_ptr<runtime::Callout> _popup = std::make_shared<runtime::Callout>();
    std::shared_ptr<runtime::List> _popupList = _popup->content().make<runtime::List>();
};

} // namespace engine
