#pragma once

#include "runtime/components/Scroller.h"
#include "runtime/pictures/PictureView.h"
#include "runtime/web/WebView.h"

namespace runtime {

// Shows a picture or a movie of a file: fitted into its box, or in its own size, then to be scrolled. A movie
// stands still at once; one that moves, sounds, runs scripts or answers presses comes to life above that.
class MovieView : public View {
public:
    MovieView();

    void setFitted(bool isFitted);
    void setSource(const QString& address); // none: whatever played is gone, with its sounds
    const QString& source() const { return _source; }

    PictureView& picture() const { return *_picture; } // tells when it is there, or can't be read
    bool isLiving() const { return _living != nullptr; }

private:
    void look();
    void live();
    void showStill(bool isShown);

    QString _source;
    bool _isFitted = true;
    std::shared_ptr<Scroller> _scroller = make<Scroller>(Qt::Horizontal | Qt::Vertical);
    std::shared_ptr<PictureView> _picture = std::make_shared<PictureView>();
    std::shared_ptr<WebView> _living; // none: the picture is all
    std::shared_ptr<Owner> _look; // at the file; an older one no longer counts
};

} // namespace runtime
