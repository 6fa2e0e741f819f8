/*
 * Turns sections into rows of the index, each built for one look and then filled with section
 * after section. indexRows() tells the list which skin a section names, makes a row for that skin
 * and fills it. The look fixes which children exist, so the constructor decides that once, and
 * setSection() has to refresh whatever depends on the section. layOut() finally places the sign
 * and the part's controls, which the normal layout leaves out.
 */
#include "engine/viewer/index/IndexRow.h"

#include "engine/text/TagConverter.h"
#include "runtime/values/Json.h"

#include <QPainter>

using namespace runtime;

namespace engine {
namespace {

constexpr double PictureWidth = 80;
constexpr double SignSize = 16;
constexpr double MostOfPage = 96; // some are called by words

// The reference stays valid because the looks are static; IndexRow keeps it for its whole life. A
// skin that isn't in the map gets the plain look without markup.
const SectionLook& lookOf(const QString& skin)
{
    static const std::map<QString, SectionLook> looks{
        { "volume",
            { .font = theme::font(theme::HeadingText, QFont::Bold),
                .picture = { PictureWidth, 96 },
                .ground = theme::Backdrop } },
        { "unit1",
            { .font = theme::font(theme::BodyText, QFont::Bold),
                .picture = { PictureWidth, 60 },
                .hasCaption = true } },
        { "rb1", {} },
        { "section", { .isMarked = false } },
    };
    static const SectionLook unknown{ .isMarked = false };
    const auto look = looks.find(skin);
    return look != looks.end() ? look->second : unknown;
}

} // namespace

Value contentOf(const Value& section)
{
    // The content is JSON inside a text. If it can't be parsed the result is an empty value, and
    // the section ends up with the unknown look.
    return json::parse(section["content"].toText()).value_or(Value());
}

Rows indexRows(std::vector<Value> sections)
{
    // The functions below outlive this call, so they share ownership of the sections instead of
    // referring to the argument.
    const auto shared = std::make_shared<const std::vector<Value>>(std::move(sections));
    const auto at = [shared](int index) -> const Value& {
        return (*shared)[std::size_t(index)];
    };
    return { .count = int(shared->size()),
        .make = [](const QString& skin) { return std::make_shared<IndexRow>(lookOf(skin)); },
        .fill = [at](View& row, int index) { static_cast<IndexRow&>(row).setSection(at(index)); },
        .kind =
            [at](int index) {
                // The skin is the kind of the row, so a row goes to sections with the look it was
                // made for. The cast in fill relies on make giving nothing but IndexRows.
                return contentOf(at(index))["skin"].toText();
            } };
}

// Never disabled itself: a finger may begin to scroll on it.
IndexRow::IndexRow(const SectionLook& look)
    : _look(look)
{
    setHighlighted(false);
    const bool hasPicture = !look.picture.isEmpty();
    // Without a picture the left padding is Gap + 80 + Gap, just what a row with a picture spends
    // before its title, so the titles line up.
    setLayout(row({ .gap = theme::Gap,
        .padding = { hasPicture ? theme::Gap : PictureWidth + 2 * theme::Gap, 10, theme::Gap, 10 },
        .across = Align::Center }));
    wish({ .minHeight = theme::Touch });

    if (hasPicture)
        _picture = make<SectionPicture>(look.picture);
    auto texts = make<View>();
    texts->setLayout(column({ .gap = 2 }));
    texts->wish({ .percentWidth = 100 });
    if (look.hasCaption) {
        _caption = texts->make<Label>(QString(), theme::SmallText, theme::SecondaryText);
        _caption->setName("label_text");
    }
    _title = texts->make<RichLabel>();
    _title->setName("lbl");
    _title->wish({ .percentWidth = 100 });
    _page = make<Label>(QString(), theme::SmallText, theme::SecondaryText);
    _page->wish({ .maxWidth = MostOfPage });
    if (!look.isMarked) {
        _sign = make<Icon>("next", SignSize, theme::Accent);
        // Kept out of the row's layout, so that showing it under the mouse doesn't shift the
        // title.
        _sign->wish({ .inLayout = false });
    }
    listen(pointer::RollOver, this, [this] { setPointed(true); });
    listen(pointer::RollOut, this, [this] { setPointed(false); });
}

void IndexRow::setSection(const Value& section)
{
    _section = section;
    const auto title = section["title"].toText();
    _title->setText(_look.isMarked ? TagConverter::getTextFlowFromString(title).value_or(RichText())
                                   : RichText::plain(title));
    _page->setText(section["pages"].at(0)["title"].toText());
    setPointerPicture(canOpen() ? std::optional<QCursor>(Qt::PointingHandCursor) : std::nullopt);
    // A reused row may still carry the underline or sign of its former section. This comes after
    // _section is set, because setPointed() asks canOpen().
    setPointed(false);
    showPicture();
    showPart();
}

bool IndexRow::canOpen() const
{
    // A section without "enabled" can be opened; only an explicit false closes it.
    return _section["pages"].size() > 0 && _section["enabled"] != Value(false);
}

void IndexRow::showPicture()
{
    if (!_picture)
        return;
    const auto picture = _section["asset"].at(0);
    const auto label = _look.hasCaption ? contentOf(_section)["label"] : Value();
    _picture->setAsset(picture);
    // The label appears in one place: in the picture's area if there is no picture, otherwise in
    // the caption above the title.
    _picture->setPlaceholder(picture.isNothing() && !label.isNothing(), label.toText());
    if (_caption) {
        _caption->setText(label.toText());
        _caption->show(!picture.isNothing() && !label.toText().isEmpty());
    }
}

void IndexRow::showPart()
{
    // Made when the first part arrives and kept from then on. A later section that is no part is
    // passed to the controls as well, so that they don't go on showing the old one.
    if (!_part && PartControls::isPart(_section)) {
        _part = make<PartControls>();
        _part->wish({ .inLayout = false });
    }
    if (_part)
        _part->setSection(_section);
}

void IndexRow::setPointed(bool isPointed)
{
    const bool isMarked = isPointed && canOpen();
    auto font = _look.font;
    // Titles with markup are underlined under the mouse; the other looks show their sign instead.
    font.setUnderline(isMarked && _look.isMarked);
    _title->setFont(font);
    if (_sign)
        _sign->setVisible(isMarked);
}

void IndexRow::draw(QPainter& painter)
{
    painter.fillRect(box(), _look.ground);
}

// The controls of a part stand at the end of the title. They are larger than their signs, so these cover
// none of it.
void IndexRow::layOut(QSizeF size)
{
    // Has to come first, as the places below are derived from where it puts the title.
    ListRow::layOut(size);
    // The title sits inside the column of texts, so its position is brought into the row's
    // coordinates by way of the stage.
    const auto title = fromStage(_title->toStage({ 0, 0 }));
    // The sign stands 16 + 8 = 24 to the left of the title and is centred in height: in a row 56
    // high its top is at 20.
    if (_sign)
        place(*_sign, { title.x() - SignSize - 8, (size.height() - SignSize) / 2, SignSize, SignSize });
    if (!_part)
        return;
    const auto room = _part->preferredSize();
    // A short title ends where its text does, not where its box does. At x = 100 with a width of
    // 300 and a text of 180, the controls start at 100 + 180 - 10 = 270.
    const auto end = title.x() + std::min(_title->width(), _title->preferredSize().width()) - 10;
    // A long title would push the controls out of the row, so they start no further right than the
    // row's width less their own.
    place(*_part,
        { { std::min(end, size.width() - room.width()), (size.height() - room.height()) / 2 }, room });
}

} // namespace engine
