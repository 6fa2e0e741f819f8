/*
 * Lets a finger mark the words of a text, then judges, shows and saves the marks. The constructor
 * makes a display for each word, and places() lays them out paragraph by paragraph. A press starts
 * a stroke, strokeTo() only previews it, and endStroke() writes its colour and number into the
 * words, which are what checking and saving read. A display may show something else than its word
 * holds; showMarks() brings the two together again. Once locked, the text takes no new stroke
 * until reset().
 */
#include "engine/exercises/marker/MarkerActivity.h"

#include "engine/exercises/format/ColorObject.h"
#include "engine/exercises/marker/MarkerCheck.h"
#include "runtime/views/Stage.h"

namespace engine {

using namespace runtime;

namespace {

constexpr double BarAboveText = 45;
constexpr int MostStrokes = 1'000'000; // that saved answers can name

bool isSolution(const MarkerObject& word)
{
    return !word.solution.isEmpty();
}

// The right colour isn't enough: checkMarks() also judges a word wrong when its stroke went on
// over words outside the solution.
bool isFound(const MarkerObject& word)
{
    return isSolution(word) && word.hilight == word.solution && !word.wrong;
}

// Of two solutions, one after the other: whether one sign is enough for both.
bool areTogether(const MarkerObject& before, const MarkerObject& word)
{
    if (isFound(before) != isFound(word))
        return false;
    // Found words are grouped by the stroke that marked them, missed ones by the solution they
    // belong to.
    return isFound(word) ? before.selectGroup == word.selectGroup : before.selectId == word.selectId;
}

} // namespace

MarkerActivity::MarkerActivity(MarkerContent content)
    : DisplaysOf("markerActivity", content.linked)
    , _groupOrders(std::move(content.groupOrders))
    , _layoutItemSpacing(content.layoutItemSpacing)
    , _hasBar(content.showSingleButtonInBar || content.linkedItems.size() > 1)
    , _bar(std::make_shared<ColorBar>(content.linkedItems, content.markerColors))
{
    // If either coordinate is zero, _barPlace stays empty and places() puts the bar above the
    // first word.
    if (content.buttonbar.x() != 0 && content.buttonbar.y() != 0)
        _barPlace = content.buttonbar;
    std::shared_ptr<const WordForm> form;
    std::size_t group = 0; // that the form is for
    for (auto& word : content.items) {
        // Neighbours with the same group number share one form. It has to be made before the word
        // is moved into its display, as it reads the word's style.
        if (!form || std::exchange(group, word.group) != word.group)
            form = std::make_shared<WordForm>(word.styleOptions);
        addDisplay(std::make_shared<MarkerDisplay>(std::move(word), form));
    }
}

// ---- Where the words stand

void MarkerActivity::renderContent(View& container)
{
    _paper = container.make<TilePaper>([this] { return places(); });
    DisplaysOf::renderContent(*_paper);
    _bar->show(_hasBar && hasItems());
    _paper->add(_bar);
    _paper->listen(pointer::Press, this, &MarkerActivity::beginStroke);
}

void MarkerActivity::arrangeBelow(QPointF corner)
{
    // The height includes the 45 that a bar above the text takes: with a corner at y 100 the text
    // starts at 165 and the bar at 120.
    constexpr QPointF RoomForBar(20, 65);

    _corner = corner + RoomForBar;
    _paper->arrangeAgain();
}

QPointF MarkerActivity::startOfText() const
{
    const auto& first = _groupOrders.front();
    const auto start = _corner.value_or(QPointF(first.layoutX, first.layoutY));
    // Keeps a bar above the text from leaving the paper: a start at y 10 becomes 45, which puts
    // the bar at 0.
    return { start.x(), _hasBar && !_barPlace ? std::max(start.y(), BarAboveText) : start.y() };
}

// It begins where the document says, but never on the one before it.
GroupOrderObject MarkerActivity::beginParagraph(std::size_t index, const GroupOrderObject& before) const
{
    const auto& paragraph = _groupOrders[index];
    GroupOrderObject group = paragraph;

    // Signs stand between the lines, and badges reach down there: they would cover words.
    const bool hasBadges = std::ranges::any_of(displays(), &MarkerDisplay::badgeRoom);
    // Only what the paragraph's own spacing lacks is added. With badges, a stepY of 4 and a
    // brLineSpacing of 5 the room is 18 - 9 = 9; without badges it is 0.
    const auto room = std::max(0.0, (hasBadges ? 18 : 9) - group.stepY - group.brLineSpacing);
    group.brLineSpacing += room;

    auto corner = startOfText();
    if (index > 0) {
        // A paragraph without both coordinates starts where the text does, and is then moved down
        // below.
        if (group.layoutX > 0 && group.layoutY > 0)
            corner = { group.layoutX, group.layoutY };
        const auto end = before.maxHeightLayout() + before.maxHeightInLine() + room;
        // Beside means that the two don't overlap sideways: if the one before spans x 0 to 300, a
        // corner at x 320 is beside it and may keep its height.
        const bool isBeside = corner.x() >= before.layoutX + before.layoutWidth
            || corner.x() + group.layoutWidth <= before.layoutX;
        const bool standsApart = corner.x() != before.layoutX && corner.y() != before.layoutY;
        // A paragraph that isn't fixed and shares its x or y with the one before flows on at the
        // left edge of the text. Others keep their x; followsOn puts them right at the end of the
        // one before, and otherwise they move down only as far as an overlap demands.
        if (!paragraph.isFixed && !standsApart)
            corner = { startOfText().x(), std::max(before.maxHeightLayout() + _layoutItemSpacing, end) };
        else if (paragraph.followsOn || !isBeside)
            corner.setY(paragraph.followsOn ? end : std::max(corner.y(), end));
    }
    // Has to wait until the corner is final, since the width left on the paper depends on it.
    group.layoutWidth = std::min(group.layoutWidth, _paper->widthFrom(corner.x()));
    group.initRunningValues(corner.x(), corner.y());
    return group;
}

TilePaper::Places MarkerActivity::places() const
{
    TilePaper::Places places;
    if (!hasItems())
        return places;
    std::size_t index = 0;
    auto group = beginParagraph(index, {});
    for (const auto& display : displays()) {
        const auto& word = display->item();
        // Paragraphs without words are begun too, because each one is placed by the one before it.
        // The index only rises, so words must come in the order of their groups.
        while (index < word.group)
            group = beginParagraph(++index, group);
        const auto room = display->room();
        const QPointF before(display->badgeRoom(), 0);
        // Room for the badge is asked for together with the word, then left free before it: a word
        // 40 wide with a badge of 18 takes 58 and stands 18 further right. Each call moves the
        // running position on, so the order of the calls is the order of the text.
        const auto place = group.getRunningCoords(room + QSizeF(before.x(), 0), word.token);
        places.emplace_back(display.get(), QRectF(place.corner.value_or(QPointF()) + before, room));
    }
    const auto aboveText = places.front().second.topLeft() - QPointF(0, BarAboveText);
    places.emplace_back(_bar.get(), QRectF(_barPlace.value_or(aboveText), _bar->preferredSize()));
    return places;
}

// ---- Strokes

int MarkerActivity::wordAt(QPointF stagePoint) const
{
    const auto point = _paper->fromStage(stagePoint);
    // The first hit counts. Touch areas reach above and below the words, so those of close lines
    // can overlap.
    const auto found = std::ranges::find_if(displays(),
        [&](const auto& display) { return display->hits(point - QPointF(display->x(), display->y())); });
    return found == displays().end() ? -1 : int(found - displays().begin());
}

void MarkerActivity::beginStroke(PointerEvent& press)
{
    const auto place = wordAt(press.stagePoint());
    if (_isLocked || place < 0 || _bar->contains(dynamic_cast<View*>(press.target())))
        return;
    ++_strokes;
    _range = { place, place };
    // Takes away signs of an earlier check, which no longer fit once the marks change.
    showMarks(false);
    _finger = std::make_unique<HeldFinger>(
        *_paper, press, [this](QPointF point) { strokeTo(point); },
        [this](bool isLifted) {
            // Empties _finger before the answer is told, so that a reset() from there finds no
            // stroke to end. The object itself lives until this callback returns.
            const auto finger = std::move(_finger);
            isLifted ? endStroke() : showMarks(false);
        });
    // Colours the pressed word at once, also when the finger never moves.
    strokeTo(press.stagePoint());
}

void MarkerActivity::strokeTo(QPointF stagePoint)
{
    const auto place = wordAt(stagePoint);
    // Between words or in another paragraph the stroke keeps its last range.
    if (place < 0 || word(place).group != word(_range.from).group)
        return;
    const auto before = std::exchange(_range, { _range.from, place });
    const auto color = _bar->chosenColor();
    // Old and new range are gone over together, so that words the finger has left get their own
    // colour back. From 3, going to 7 and back to 5, this shows 3 to 5 in the chosen colour and 6
    // and 7 as they were.
    const auto end = std::max(before.last(), _range.last());
    for (int index = std::min(before.first(), _range.first()); index <= end; ++index)
        displays()[std::size_t(index)]->show(_range.contains(index) ? color : word(index).hilight);
}

void MarkerActivity::endStroke()
{
    const auto color = _bar->chosenColor();
    // Has to come before the loop, which overwrites the stroke numbers that wipe() reads at both
    // ends. If an old stroke covers 2 to 6 and the new one 4 to 5, this clears 3 and 2, then 6.
    wipe(_range.first(), -1);
    wipe(_range.last(), 1);
    // Tapping a word that already has the chosen colour clears it; wipe() has then cleared the
    // rest of its old stroke, so the whole mark goes.
    const bool isSecondTap = _range.from == _range.to && word(_range.from).hilight == color;
    for (int place = _range.first(); place <= _range.last(); ++place) {
        word(place).selectGroup = _strokes;
        word(place).hilight = isSecondTap ? MarkerObject::NoHilight : color;
    }
    showMarks(false);
    displays()[std::size_t(_range.from)]->tellAnswerChanged();
}

// The rest of the stroke that went over this word goes, on this side of it.
void MarkerActivity::wipe(int place, int step)
{
    const int stroke = word(place).selectGroup;
    if (stroke < 0)
        return;
    // Cleared words keep their stroke number; only the colour goes.
    const auto size = int(displays().size());
    for (place += step; place >= 0 && place < size && word(place).selectGroup == stroke; place += step)
        word(place).hilight = MarkerObject::NoHilight;
}

// ---- Right and wrong

// A stroke has one sign, at its first word.
void MarkerActivity::showMarks(bool isJudged)
{
    int stroke = -1;
    for (const auto& display : displays()) {
        const auto& word = display->item();
        // Compares with the number of the word before: for -1, 3, 3, 5 the second and fourth words
        // are first ones.
        const bool isFirst = std::exchange(stroke, word.selectGroup) != word.selectGroup;
        display->show(word.hilight, isJudged && isFirst ? statusOf(word) : Feedback::None);
    }
}

void MarkerActivity::check()
{
    std::vector<MarkerObject*> words;
    for (const auto& display : displays())
        words.push_back(&display->item());
    // The words go in as they stand in the text, because checkMarks() finds strokes and solutions
    // as runs of neighbours.
    checkMarks(words);
    showMarks(checkClicked());
}

void MarkerActivity::showSolutions()
{
    const MarkerObject* before = nullptr; // the solution that goes on here
    for (std::size_t place = 0; place < displays().size(); ++place) {
        auto& display = *displays()[place];
        const auto& word = display.item();
        if (word.token == MarkerObject::Token::Blank) {
            const auto* next = place + 1 < displays().size() ? &displays()[place + 1]->item() : nullptr;
            // A blank is coloured only between two words with the same solution colour. It leaves
            // before as it is, so the words on both sides still count as one after the other.
            const bool isInside = before && next && before->solution == next->solution;
            display.show(isInside ? before->solution : MarkerObject::NoHilight);
            continue;
        }
        const bool isFirst = isSolution(word) && !(before && areTogether(*before, word));
        const auto sign = isFound(word) ? Feedback::Correct : Feedback::Solution;
        // Only the display changes; hilight keeps the user's colour, from which showAnswers() can
        // show the marks again.
        display.show(isSolution(word) ? word.solution : MarkerObject::NoHilight,
            checkClicked() && isFirst ? sign : Feedback::None);
        before = isSolution(word) ? &word : nullptr;
    }
    disable();
}

void MarkerActivity::showAnswers()
{
    showMarks(checkClicked());
    disable();
}

// ---- Saved answers

bool MarkerActivity::isAnswered() const
{
    return some([](const MarkerObject& word) { return word.isMarked(); });
}

// Ids come again in a long text, so the place of the word is saved as well.
Value MarkerActivity::records() const
{
    auto records = Value::list();
    for (std::size_t place = 0; place < displays().size(); ++place) {
        const auto& word = displays()[place]->item();
        const auto status = statusOf(word);
        // A word whose mark was wiped still has a stroke number; it is saved only if it has a
        // status.
        if (word.selectGroup < 0 || (status == Feedback::None && !word.isMarked()))
            continue;
        records.append(Value::object(
            { { "id", word.id }, { "groupId", _groupOrders[word.group].id }, { "status", statusName(status) },
                { "selectGroup", word.selectGroup }, { "hilight", word.hilight }, { "place", int(place) } }));
    }
    return records;
}

bool MarkerActivity::restore(const Value& records)
{
    bool isOurs = false;
    for (const auto& record : records.items()) {
        const auto id = record["id"].toText();
        // A negative place turns into a huge number here and fails the comparison with the size.
        // The word is then looked up by its id alone, and its paragraph must still match.
        const auto place = std::size_t(record["place"].toInt());
        const bool isThere
            = record.has("place") && place < displays().size() && displays()[place]->name() == id;
        auto* display = isThere ? displays()[place].get() : this->display(id);
        if (!display || _groupOrders[display->item().group].id != record["groupId"].toText())
            continue;
        auto& word = display->item();
        const auto* color = ColorObject::getColorObjectByName(record["hilight"].toText());
        word.hilight = color ? color->name : MarkerObject::NoHilight;
        // The limit keeps the count, which goes on from the highest saved number, far from
        // overflowing: after 4 and 7 the next stroke is 8.
        word.selectGroup = std::clamp(record["selectGroup"].toInt(), -1, MostStrokes);
        setStatus(word, statusNamed(record["status"].toText()));
        _strokes = std::max(_strokes, word.selectGroup); // new ones are others
        isOurs = true;
    }
    showMarks(false);
    return isOurs;
}

void MarkerActivity::reset()
{
    // Drops a stroke that is still held, before the words it would write to are cleared.
    _finger.reset();
    for (const auto& display : displays()) {
        auto& word = display->item();
        word.hilight = MarkerObject::NoHilight;
        word.selectGroup = -1;
        setStatus(word, Feedback::None);
        display->showReport(0);
    }
    _isLocked = false;
    showMarks(false);
}

} // namespace engine
