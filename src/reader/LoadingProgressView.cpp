/*
 * Covers its parent with white at 217 of 255, about 85 % opaque, and centres a spinner above its
 * label.
 */
#include "reader/LoadingProgressView.h"

#include "runtime/components/Label.h"
#include "runtime/components/Spinner.h"

using namespace runtime;

namespace reader {

LoadingProgressView::LoadingProgressView()
    : Plate(theme::rgb(0xFFFFFF, 217))
{
    fillParent();
    setLayout(column({ .gap = theme::Gap, .along = Align::Center, .across = Align::Center }));
    make<Spinner>(64);
    make<Label>("Chargement en cours…", theme::HeadingText);
}

} // namespace reader
