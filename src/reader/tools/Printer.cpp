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
    auto printer = std::make_shared<QPrinter>(QPrinter::HighResolution);
    const bool isWide = view.width() > view.height();
    printer->setPageOrientation(isWide ? QPageLayout::Landscape : QPageLayout::Portrait);

    auto* dialog = new QPrintDialog(printer.get(), view.stage()->window());
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    const auto life = view.life();
    QObject::connect(dialog, qOverload<QPrinter*>(&QPrintDialog::accepted), [printer, life, &view] {
        if (!life.expired())
            print(view, *printer);
    });
    dialog->open();
}

void printer::print(View& view, QPrinter& printer)
{
    const auto page = printer.pageRect(QPrinter::DevicePixel);
    const auto size = view.size().scaled(page.size(), Qt::KeepAspectRatio);
    const auto finest = std::min(1.0, FinestPrint / printer.resolution());
    const auto picture = view.snapshot(finest * size.width() / view.width(), Qt::white);

    QPainter painter(&printer); // its corner is that of the page's margins
    const auto spare = page.size() - size;
    painter.drawImage(QRectF({ spare.width() / 2, spare.height() / 2 }, size), picture);
}

} // namespace reader
