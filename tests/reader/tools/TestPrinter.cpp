/*
 * Checks how a view is placed on paper, by painting it into an image, and that printing waits for
 * the user's choice in the dialog, by printing to a file.
 */
#include "reader/tools/Printer.h"

#include "runtime/components/Plate.h"
#include "runtime/views/Stage.h"

#include <QDialog>
#include <QLineEdit>
#include <QPainter>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace runtime;

TEST(Printer, putsTheWholeViewInTheMiddleOfThePage)
{
    auto stage = Stage::create({ 400, 200 });
    auto view = stage->content().make<Plate>(QColor(Qt::green));
    view->fillParent();
    stage->update();

    QImage paper(1200, 1600, QImage::Format_RGB32);
    paper.fill(Qt::yellow);
    QPainter painter(&paper);
    reader::printer::draw(*view, painter, paper.size(), 600);
    painter.end();
    // The view grows from 400 by 200 to 1200 by 600, three times its size. Half of the remaining
    // 1000 rows lies above it, so it covers rows 500 to 1099, and the points are just inside and
    // outside.
    for (const auto point : { QPoint(2, 502), QPoint(1197, 1097) })
        EXPECT_EQ(paper.pixelColor(point), QColor(Qt::green));
    for (const auto point : { QPoint(2, 497), QPoint(1197, 1102) })
        EXPECT_EQ(paper.pixelColor(point), QColor(Qt::yellow));
}

TEST(Printer, printsOnceTheUserHasChosen)
{
    qputenv("CUPS_SERVER", "/nowhere"); // without a printer the dialog offers a file
    const QTemporaryDir folder;
    const auto file = folder.filePath("page.pdf");
    auto stage = Stage::create({ 400, 200 });
    auto view = stage->content().make<Plate>();
    view->fillParent();
    stage->openWindow("Test");
    // Refusal comes first, while no file exists yet that could hide a wrong print.
    for (const bool isAccepted : { false, true }) {
        reader::printer::ask(*view);
        const std::unique_ptr<QDialog> dialog(stage->window()->findChild<QDialog*>());
        ASSERT_TRUE(dialog);
        dialog->findChild<QLineEdit*>("filename")->setText(file);
        if (isAccepted)
            dialog->accept();
        else
            dialog->reject();
        EXPECT_EQ(QFile::exists(file), isAccepted);
    }
}
