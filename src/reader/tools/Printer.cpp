/*
 * Prints a view as one picture, centred on a page turned to suit its shape. The dialog runs
 * without blocking, so the drawing waits in a handler for its acceptance.
 */
#include "reader/tools/Printer.h"

#include "runtime/views/Stage.h"

#include <QPainter>
#include <QPrintDialog>
#include <QPrinter>

using namespace runtime;

namespace reader {
namespace {

constexpr double FinestPrint = 300; // dots per inch; more is not seen, and takes four times the memory

}

void printer::ask(View& view)
{
    // Shared with the handler below, since the printer must outlive this call.
    auto printer = std::make_shared<QPrinter>(QPrinter::HighResolution);
    const bool isWide = view.width() > view.height();
    printer->setPageOrientation(isWide ? QPageLayout::Landscape : QPageLayout::Portrait);

    auto* dialog = new QPrintDialog(printer.get(), view.stage()->window());
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    const auto print = [printer, life = view.life(), &view] {
        // The view may have been destroyed while the dialog was open.
        if (life.expired())
            return;
        QPainter painter(printer.get()); // its corner is that of the page's margins
        draw(view, painter, printer->pageRect(QPrinter::DevicePixel).size(), printer->resolution());
    };
    QObject::connect(dialog, qOverload<QPrinter*>(&QPrintDialog::accepted), print);
    dialog->open();
}

void printer::draw(View& view, QPainter& painter, QSizeF paper, int resolution)
{
    const auto size = view.size().scaled(paper, Qt::KeepAspectRatio);
    // At 600 dots per inch this is 0.5. A view 1000 wide that fills 4800 dots is then taken at a
    // factor of 2.4 instead of 4.8, and drawImage stretches it to the full size.
    const auto finest = std::min(1.0, FinestPrint / resolution);
    const auto picture = view.snapshot(finest * size.width() / view.width(), Qt::white);
    const auto spare = (paper - size) / 2;
    painter.drawImage(QRectF({ spare.width(), spare.height() }, size), picture);
}

} // namespace reader
