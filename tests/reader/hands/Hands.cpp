/*
 * Plays a restless user: each act() draws one gesture by weight and carries it out on the stage.
 * Most gestures get their place from choose(), which samples what is visible, prefers the kinds
 * touched least and counts them in _touched. From these counts likeAnother() picks a part of the
 * application to stay in for a while. Opening and dropping take a resource from someResource(),
 * which spreads its choice over the kinds in the same way. act() sets _stage before all else,
 * since the other methods work on it, and _lastAct gathers a description of what was done.
 */
#include "Hands.h"

#include "engine/AllPlayers.h"
#include "engine/editors/Drop.h"
#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/events/ResourceRow.h"
#include "runtime/views/StageScene.h"

#include <QCoreApplication>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QRegularExpression>
#include <QWidget>

#include <cxxabi.h>
#include <numeric>
#include <typeindex>

using namespace runtime;

namespace tests {
namespace {

// What lies in the window, also beneath other views.
void collect(const View& view, const QRectF& window, std::vector<const View*>& found)
{
    for (const auto& child : view.children()) {
        // A hidden view hides all that is below it, so the whole branch is skipped.
        if (!child->isVisible())
            continue;
        if (child->stageBox().intersects(window))
            found.push_back(child.get());
        // Goes on even if the view itself lies outside the window, since its children may reach
        // into it.
        collect(*child, window, found);
    }
}

QString classOf(const View& view)
{
    // Demangling is done once for each class; an empty name marks one that was just added.
    static std::map<std::type_index, QString> names;
    auto& name = names[typeid(view)];
    if (name.isEmpty()) {
        // The demangled text is allocated with malloc, so it has to be given back with free.
        const std::unique_ptr<char, void (*)(void*)> text(
            abi::__cxa_demangle(typeid(view).name(), nullptr, nullptr, nullptr), std::free);
        name = QString::fromLatin1(text.get());
    }
    return name;
}

// Parts have names of letters. What the user types, by which nodes and rows are found, never looks like one.
bool isPartName(const QString& name)
{
    return !name.isEmpty() && std::all_of(name.begin(), name.end(), [](QChar sign) {
        return sign.unicode() < 128 && sign.isLetterOrNumber();
    });
}

// The parts of the application that it lies in, and its own name there.
QString kindOf(const View& pressed)
{
    QStringList classes;
    QString name;
    // Goes from the pressed view to the root. The first usable name on the way wins, so a label
    // without a name takes that of the button around it. Classes are put in front, which makes the
    // outermost come first, as in "A > B . name"; those of the runtime and of unnamed namespaces
    // are left out.
    for (const auto* view = &pressed; view; view = view->parent()) {
        if (name.isEmpty() && isPartName(view->name()))
            name = view->name();
        const auto own = classOf(*view);
        if (!own.startsWith("runtime::") && !own.contains("anonymous") && !classes.contains(own))
            classes.prepend(own);
    }
    return classes.join(" > ") + " . " + name;
}

// These are taken less often, or nothing would be in use for long.
bool isWayOut(const QString& kind)
{
    // Only the name after " . " is searched, regardless of case: "btnClose" is a way out, a class
    // with "Back" in its name isn't.
    static const QRegularExpression names(
        "close|back|cancel|delete|trash|remove", QRegularExpression::CaseInsensitiveOption);
    return kind.section(" . ", 1).contains(names);
}

} // namespace

Hands::Hands(unsigned seed)
    : _random(seed)
{
}

void Hands::act(Stage& stage)
{
    _stage = &stage;
    if (below(100) == 0)
        likeAnother();
    static constexpr struct {
        int weight;
        const char* name;
        void (Hands::*act)();
    } Acts[]{
        { 80, "tap", &Hands::tap },
        { 8, "tap twice", &Hands::tapTwice },
        { 45, "drag", &Hands::drag },
        { 5, "pinch", &Hands::pinch },
        { 15, "type", &Hands::type },
        { 6, "compose", &Hands::compose },
        { 6, "key", &Hands::pressKey },
        { 4, "scroll", &Hands::scroll },
        { 1, "back", &Hands::goBack },
        { 2, "turn", &Hands::turn },
        { 5, "play", &Hands::playSomething },
        { 10, "drop", &Hands::dropSomething },
    };
    // The weights needn't add up to a round number; here they make 187.
    static const int all = std::accumulate(
        std::begin(Acts), std::end(Acts), 0, [](int sum, const auto& act) { return sum + act.weight; });

    // Each weight is taken off until the rest falls below zero. With 85, "tap" leaves 5 and "tap
    // twice" leaves -3, so the second is chosen.
    int chosen = below(all);
    for (const auto& act : Acts) {
        chosen -= act.weight;
        if (chosen >= 0)
            continue;
        // Set before the call, because the gestures append their place and target to it.
        _lastAct = act.name;
        return (this->*act.act)();
    }
}

void Hands::likeAnother()
{
    const QString above = "engine::tabroApplication > ";
    QStringList windows;
    for (const auto& [kind, count] : _touched) {
        // Of a kind such as "engine::tabroApplication > A > B . c" this takes "A". Kinds outside
        // the application give an empty text and are skipped.
        if (const auto window = kind.section(above, 1).section(' ', 0, 0); !window.isEmpty())
            windows << window;
    }
    windows.removeDuplicates();
    // As long as nothing suitable has been seen, the old preference stays.
    if (!windows.isEmpty())
        _liked = above + windows.at(below(int(windows.size())));
}

// ---- Where

Hands::Target Hands::choose()
{
    constexpr int Looks = 100;
    const QRectF window(QPointF(), _stage->size());
    std::vector<const View*> views;
    collect(*_stage, window, views);

    std::vector<Target> targets;
    for (int look = 0; look < Looks && !views.empty(); ++look) {
        // Cut to the window, so that a view that is partly outside is still pressed where it can
        // be seen.
        const auto box = views[std::size_t(below(int(views.size())))]->stageBox() & window;
        // The point lies between one and nine tenths of each side, never on the edge.
        const auto point
            = box.topLeft() + QPointF(box.width() * (1 + below(9)) / 10, box.height() * (1 + below(9)) / 10);
        // Another view may lie above the one that was drawn. The target is described by what the
        // press would really hit.
        if (const auto* pressed = _stage->viewAt(point))
            targets.push_back({ point, kindOf(*pressed) });
    }
    // Counts the searches in a row that found nothing to press; one success sets it back to zero.
    _vainLooks = targets.empty() ? _vainLooks + 1 : 0;
    if (targets.empty())
        return { {}, "nothing" };

    // As long as _liked is empty, every target matches, because every text contains the empty one.
    const auto liked = std::partition(targets.begin(), targets.end(),
        [this](const Target& target) { return target.kind.contains(_liked); });
    // Three times out of four only targets in the liked part remain, provided there are any.
    if (liked != targets.begin() && below(4) > 0)
        targets.erase(liked, targets.end());
    auto chosen = targets[std::size_t(below(int(targets.size())))];
    // Looking up a kind also enters it with a count of 0, so new kinds come first, and
    // likeAnother() knows windows that were only seen. Touches of a way out count five times:
    // after 2 of them it stands at 10, behind a button touched 9 times.
    const auto boredom = [this](const Target& target) {
        return _touched[target.kind] * (isWayOut(target.kind) ? 5 : 1);
    };
    if (below(4) > 0)
        chosen = *std::min_element(targets.begin(), targets.end(),
            [&](const Target& a, const Target& b) { return boredom(a) < boredom(b); });
    _touched[chosen.kind]++;
    _lastAct += QString(" %1,%2 %3").arg(chosen.point.x()).arg(chosen.point.y()).arg(chosen.kind);
    return chosen;
}

// ---- What

void Hands::tap()
{
    _stage->click(choose().point);
}

void Hands::tapTwice()
{
    // Chosen once, since a second choose() would most likely give another place and no double tap.
    const auto point = choose().point;
    _stage->click(point);
    _stage->click(point);
}

void Hands::drag()
{
    const auto from = choose().point;
    // Half of the drags end at another target, the rest up to 200 away in each direction. Both
    // places are chosen before the press, which may change what is on the stage.
    const auto to = below(2) ? choose().point : from + QPointF(below(400) - 200, below(400) - 200);
    _stage->press(from);
    for (int step = 1; step <= 4; ++step) {
        _stage->move(from + (to - from) * step / 4);
        // Now and then a frame passes in the middle of the drag, so that timers and animations run
        // while something is held.
        if (below(3) == 0)
            FrameClock::instance().step();
    }
    // One of the two has to follow each press, or the next gesture would start with a finger still
    // down.
    if (below(40) == 0)
        _stage->cancelPress();
    else
        _stage->release(to);
}

void Hands::pinch()
{
    static constexpr double Factors[]{ 0.2, 0.7, 0.95, 1.1, 1.6, 4 };
    // The number given to below() has to match the number of factors.
    _stage->pinch(choose().point, Factors[below(6)], QPointF(below(60) - 30, below(60) - 30));
}

void Hands::type()
{
    static const QString words[]{ "l’été ", "« Où ? »", "12,5 €", "<b>gras</b> & \"cité\"", "🌋 ", "\n",
        "a’b'c; --", QString("très long ").repeated(30) };
    _stage->type(words[below(int(std::size(words)))]);
}

void Hands::compose()
{
    // One time in four the text being composed is empty, as when the user deletes it again before
    // it is committed.
    QInputMethodEvent composed(below(4) ? "né" : "", {});
    if (below(3) == 0)
        composed.setCommitString("née");
    QCoreApplication::sendEvent(&_stage->scene(), &composed);
}

void Hands::pressKey()
{
    static constexpr int Keys[]{ Qt::Key_Backspace, Qt::Key_Delete, Qt::Key_Return, Qt::Key_Escape,
        Qt::Key_Tab, Qt::Key_Left, Qt::Key_Up, Qt::Key_Home, Qt::Key_PageDown, Qt::Key_A, Qt::Key_Z,
        Qt::Key_X, Qt::Key_V };
    const int key = Keys[below(int(std::size(Keys)))];
    // Letters have small key codes, while those of the special keys lie far above Key_Z. So A, Z,
    // X and V always come with Control, the others one time in four.
    const auto held = key <= Qt::Key_Z || below(4) == 0 ? Qt::ControlModifier : Qt::NoModifier;
    for (const auto type : { QEvent::KeyPress, QEvent::KeyRelease }) {
        QKeyEvent event(type, key, held);
        QCoreApplication::sendEvent(&_stage->scene(), &event);
    }
}

void Hands::scroll()
{
    _stage->wheel(
        choose().point, QPointF(0, below(600) - 300), below(4) ? Qt::NoModifier : Qt::ControlModifier);
}

void Hands::goBack()
{
    _stage->back();
}

void Hands::turn()
{
    auto* window = _stage->window();
    window->resize(window->size().transposed());
}

// One that can be opened, of the kind that was used least; undefined: there is none of that kind yet, or the
// page is hidden.
Value Hands::someResource()
{
    auto* page = _stage->find("pageViewer");
    if (!page)
        return {};
    const auto& kinds = engine::allPlayers();
    // A kind that hasn't been used counts as 0; among equals the first in the list wins.
    const auto& kind = *std::min_element(kinds.begin(), kinds.end(), [this](const auto& a, const auto& b) {
        return _usedKinds[a.ids.front()] < _usedKinds[b.ids.front()];
    });
    // Counted before it is known whether the book has any of this kind. Otherwise a kind without
    // resources would stay the least used and be chosen for ever.
    _usedKinds[kind.ids.front()]++;

    Value rows;
    // The answer is written into a local variable, so it has to come before ask() returns.
    engine::ask(*page, engine::BookApplicationEvent::GET_RESOURCES,
        Value::object({ { "resource_type_id", kind.ids.front() } }),
        [&rows](const Value& found) { rows = found; });
    if (rows.size() == 0)
        return {};
    const auto row = rows.at(below(int(rows.size())));
    _lastAct += ' ' + row["resource_code"].toText();
    return row;
}

// What hides in long lists, and far away in the book, is opened as a tap there would do it.
void Hands::playSomething()
{
    // There is a resource only if the page viewer was found a moment ago, so the second search
    // isn't checked.
    if (const auto resource = someResource(); resource.isObject())
        _stage->find("pageViewer")
            ->dispatch(engine::BookNavigationEvent(
                engine::BookNavigationEvent::PLAY_RESOURCE_REQUEST, engine::playOf(resource), true));
}

void Hands::dropSomething()
{
    // Anywhere on the stage, without choose(), so a drop isn't counted as a touch of what lies
    // there.
    const QPointF point(below(int(_stage->width())), below(int(_stage->height())));
    if (const auto resource = someResource(); resource.isObject())
        dropResource(*_stage, resource["id"], point);
}

} // namespace tests
