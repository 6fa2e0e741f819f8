/*
 * Measures the way from the start of a program to its first painted window, by running its own
 * executable as a child process. Called without a switch, main compares two such children: one
 * builds a stage with controls, the other an empty graphics view. In both, EndAfterPaint leaves
 * the event loop at the first paint, so the life of the child is the time to measure.
 */
#include "Floor.h"

#include "runtime/components/Button.h"
#include "runtime/components/List.h"
#include "runtime/components/Plate.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QGraphicsView>
#include <QProcess>

using namespace runtime;

namespace {

// Ends the program once its window was painted.
class EndAfterPaint : public QObject {
public:
    explicit EndAfterPaint(QWidget& window) { window.installEventFilter(this); }

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        // The filter sees the event before the viewport does. A direct quit would come ahead of
        // the painting; the queued one waits until the event loop has its turn again.
        if (event->type() == QEvent::Paint)
            QMetaObject::invokeMethod(qApp, &QCoreApplication::quit, Qt::QueuedConnection);
        // The event has to go on to the viewport, or nothing would be painted.
        return false;
    }
};

int showBareView(QApplication& application)
{
    QGraphicsScene scene;
    QGraphicsView view(&scene);
    // A QGraphicsView paints on its viewport, so that is where the paint event arrives.
    EndAfterPaint end(*view.viewport());
    view.resize(1024, 768);
    view.show();
    return application.exec();
}

class Row : public ListRow {
public:
    void setItem(const QString& text) { _label->setText(text); }

private:
    std::shared_ptr<Label> _label = make<Label>();
};

// A screen with a bar, a field and a list.
int showScreen(QApplication& application)
{
    const auto stage = Stage::create({ 1024, 768 });
    auto& content = stage->content();
    content.setLayout(column({ .gap = 0, .across = Align::Stretch }));
    auto bar = content.make<Plate>(theme::Graphite);
    bar->setLayout(row({ .padding = { 8, 8, 8, 8 } }));
    for (const auto* label : { "Grille", "Liste", "Actualiser", "Menu" })
        bar->make<Button>(label, "bar");
    content.make<TextInput>()->setPrompt("Rechercher");
    auto list = content.make<List>();
    list->fillParent();
    list->setItems<Row>(std::vector<QString>(200, "Histoire Géographie"));

    stage->openWindow("Start");
    EndAfterPaint end(*static_cast<QGraphicsView*>(stage->window())->viewport());
    return application.exec();
}

void runMyself(const QString& argument)
{
    // Waits for the child to end. A child that can't start or crashes answers a negative number,
    // which must not pass for a quick start.
    if (QProcess::execute(QCoreApplication::applicationFilePath(), { argument }) != 0)
        qFatal("The program did not come up");
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    const auto arguments = QCoreApplication::arguments();
    // The switches come before the comparison: a child that went on to it would start children of
    // its own.
    if (arguments.contains("--bare"))
        return showBareView(application);
    if (arguments.contains("--screen"))
        return showScreen(application);

    bench::Floors floors(argc, argv);
    floors.compare(
        "start to the first painted screen", 1.5, [] { runMyself("--screen"); }, [] { runMyself("--bare"); });
}
