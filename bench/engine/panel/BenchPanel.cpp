/*
 * Measures the resources panel over a book of 5,000 resources: listing them without a filter,
 * searching by words, opening and scrolling. Panel drives the engine's own panel in a window, and
 * listAll() times the bare request, which is taken off the first three figures. For scrolling,
 * Floor paints similar rows straight with QPainter, in a window of its own, and the two frames are
 * compared.
 */
#include "Floor.h"
#include "PlainWindow.h"
#include "engine/LargeBook.h"

#include "engine/panel/PageContainerRenderer.h"
#include "engine/panel/ResourcesPanelMediator.h"
#include "engine/panel/ResourcesPanelViewer.h"
#include "engine/requests/ResourcesFilterRequest.h"
#include "runtime/looks/PlatePainter.h"
#include "runtime/movies/MovieWriter.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QStaticText>

using namespace engine::panel;
using namespace runtime;

namespace {

constexpr QSize Screen(2048, 1536);
// In seconds. A search of 0.092 beside a listing of 0.060 comes to 0.032 / 0.016 = 2 frames.
constexpr double Frame = 0.016;
constexpr double ScrollStep = 24;

double secondsOf(const std::function<void()>& work)
{
    QElapsedTimer clock;
    clock.start();
    work();
    return double(clock.nsecsElapsed()) / 1e9;
}

// The panel over a book of 5,000 resources, in a window.
class Panel {
public:
    Panel()
    {
        _book.host()->fillParent();
        _stage->content().add(_book.host());
        // The sign is written once, when the lambda is made, and the same bytes answer each
        // request. The answer is given in the capture phase and the event stopped there, so it
        // doesn't travel on to other listeners.
        const auto answerSign = [sign = sign()](Event& question) {
            question.stopImmediatePropagation();
            question.info()["callback"].call({ sign });
        };
        _stage->listen("FILE_REQUEST", _stage.get(), answerSign, { .capture = true });
        _stage->openWindow("Panel");
        _stage->window()->resize(Screen);
        QCoreApplication::processEvents();
        // The order matters: the factory needs its container before it creates the mediator, and
        // the mediator has to exist before it is told which book it serves.
        _factory.setContainer(*_book.host());
        _factory.createMediator();
        _factory.mediator()->setConfigData(
            Value::object({ { "book_id", 1 }, { "book_resource_id", _book.id() } }));
        open();
        _stage->click(*_stage->find("closeBtn")); // the help of the first visit, which fades away
        QElapsedTimer clock;
        for (clock.start(); clock.elapsed() < 500;)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
    }

    // The floor of the other figures. It also checks that the panel shows as many rows as the
    // request finds, so it may only be called while no filter hides a row; otherwise qFatal ends
    // the run.
    void listAll()
    {
        const auto request = std::make_shared<engine::ResourcesFilterRequest>();
        request->setRequest(Value::object({ { "target", _book.id() } }));
        engine::runRequest(*_book.host(), request, [this](engine::ITabroRequest& all) {
            if (all.data().size() != rows().count())
                qFatal("The panel shows something else");
        });
    }
    void open()
    {
        mediator().showPanel(Value::object({ { "preselectedFilter", Value::object() } }));
        _stage->showNow();
    }
    void close()
    {
        mediator().hidePanel();
        _stage->showNow();
    }
    void search(const QString& text)
    {
        panel().searchTextInput->setText(text);
        _stage->click(*panel().searchBtn);
        _stage->showNow();
    }
    void scroll()
    {
        auto& scroller = rows().scroller();
        const auto next = scroller.position().y() + _step;
        // Turns round at the ends. From 0, steps of 24 reach 4992; the next would be 5016, so the
        // step becomes -24 and the list goes back to 4968.
        if (next < 0 || next > 5000)
            _step = -_step;
        scroller.scrollBy({ 0, _step });
        _stage->showNow();
    }
    MultiSelectionList& rows() { return *panel().resourcesDatagroup; }

private:
    static QByteArray sign()
    {
        movies::MovieWriter sign(48, 48);
        QPainterPath circle;
        circle.addEllipse(4, 4, 40, 40);
        sign.fill(circle, Qt::white);
        return sign.write();
    }
    engine::PanelMediator& mediator() { return dynamic_cast<engine::PanelMediator&>(*_factory.mediator()); }
    ResourcesPanelViewer& panel() { return dynamic_cast<ResourcesPanelViewer&>(*mediator().view()); }

    // Members go in reverse order: the factory first, then the book whose host it was given, and
    // the stage after both.
    std::shared_ptr<Stage> _stage = Stage::create(Screen);
    bench::LargeBook _book;
    ResourcesPanelFactory _factory;
    double _step = ScrollStep;
};

// The same rows straight with QPainter: each text is laid out once, each sign drawn once.
class Floor {
public:
    // Takes its measures from the panel's real rows, so that both sides paint the same grid. The
    // first row is kept by reference and read in every paint: the panel must stay open and outlive
    // this object. A list 3.4 rows wide gives 3 columns.
    explicit Floor(MultiSelectionList& list)
        : _first(*list.rowAt(0))
        , _across(int(list.width() / _first.width()))
        , _top(list.stageBox().top())
    {
        _sign.fill(Qt::white);
        // The text begins 66 from the left and ends 46 before the right edge, which leaves 12 free
        // before the box that paintRow() draws at width - 34.
        _title.setTextWidth(_first.width() - 112);
        _title.setTextFormat(Qt::PlainText);
    }
    void scroll() { _window.repaint(); }

private:
    void paint(QPainter& painter)
    {
        painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
        painter.setFont(theme::font());
        painter.fillRect(QRectF({}, Screen), theme::Backdrop);
        // The offset starts anew after one row and its gap, so the rows seem to scroll without
        // end. With 84 from row to row, 72 + 24 = 96 becomes 12.
        _offset = std::fmod(_offset + ScrollStep, _first.height() + theme::Step);
        for (auto top = _top - _offset; top < Screen.height(); top += _first.height() + theme::Step) {
            for (int column = 0; column < _across; ++column)
                paintRow(painter, { theme::Gap + column * (_first.width() + theme::Step), top });
        }
    }
    void paintRow(QPainter& painter, QPointF corner)
    {
        const Border hairline{ theme::Hairline };
        drawPlate(painter, { corner, _first.size() }, theme::Paper, theme::Corner, hairline);
        drawPlate(painter, { corner + QPointF(10, 10), QSizeF(44, 44) }, theme::Graphite, theme::Corner);
        painter.drawPixmap(corner + QPointF(16, 16), _sign);
        drawPlate(painter, { corner + QPointF(_first.width() - 34, 21), QSizeF(22, 22) }, {}, 4, hairline);
        painter.setPen(theme::Text);
        painter.drawStaticText(corner + QPointF(66, 12), _title);
    }

    const View& _first;
    const int _across;
    const double _top;
    double _offset = 0;
    QPixmap _sign{ 32, 32 };
    QStaticText _title{ "Activité 1234 : l’eau et la forêt" };
    // Declared last, as its painter uses the members above, which must be ready before the window
    // can paint.
    bench::PlainWindow _window{ Screen, [this](QPainter& painter) {
                                   paint(painter);
                               } };
};

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    bench::Floors floors(argc, argv);
    // Replaced before a view is made, so that the panel is built for a touch screen from the
    // start.
    PlatformInfo::replace(PlatformInfo{ .hasTouchScreen = true });

    Panel panel;
    std::vector<double> openings, filters, searches;
    for (int turn = 0; turn < 15; ++turn) {
        // At this point the panel has just been opened with an empty filter, as listAll() demands.
        // The floor is measured again in each turn, close to the times it is taken from.
        const auto floor = secondsOf([&] { panel.listAll(); });
        filters.push_back((secondsOf([&] { panel.search({}); }) - floor) / Frame);
        // Written with other capitals, another apostrophe and no circumflex than the title in
        // Floor, so the time includes matching across these.
        searches.push_back((secondsOf([&] { panel.search("l'EAU et la foret"); }) - floor) / Frame);
        panel.close();
        openings.push_back((secondsOf([&] { panel.open(); }) - floor) / Frame);
    }
    bench::report("5,000 resources found: frames beyond listing them", bench::median(filters), 2);
    bench::report("  by a word that all titles have", bench::median(searches), 2);
    bench::report("  opening their panel: frames beyond it", bench::median(openings), 5);
    // Made only now, after the last open(): closing and opening the panel might replace the row it
    // refers to.
    Floor floor(panel.rows());
    floors.compare(
        "  a frame while they scroll", 1.5, [&] { panel.scroll(); }, [&] { floor.scroll(); });
}
