#pragma once

#include "app/TourSteps.h"

namespace app {

// What the editors of maps, slides and lessons share.
QPointF onPaper(Tour& tour, double x, double y); // in parts of it
runtime::View& drawerOfPaper(Tour& tour); // not that of the page
void addResource(
    Tour& tour, int row, QPointF place); // from the open drawer; what was added last stands first
void exportPdf(Tour& tour, const QString& picture);
void leaveEditor(Tour& tour); // with its document open, for the page

} // namespace app
