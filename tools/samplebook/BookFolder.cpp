/*
 * Builds the whole folder of a book from its sources. make() copies the ready files, loads the
 * page texts and the lists of resources, links and navigation, then walks the navigation tree:
 * makePages() descends through the sections and makeSpread() paints two pages side by side through
 * a Sheet. Painting returns the areas that open something, and link() turns them into entries of
 * the link list and, in some cases, of the resource list. Both lists stay in memory during the
 * walk and are written at the end.
 */
#include "BookFolder.h"

#include "Files.h"
#include "MovieDevice.h"
#include "Recipes.h"

#include <QDir>
#include <QDirIterator>
#include <QImage>
#include <QPainter>
#include <QPdfWriter>

#include <stdexcept>

using runtime::XmlNode;

namespace samplebook {
namespace {

constexpr int CoverWidth = 480;
constexpr int ThumbnailWidth = 240;
constexpr QSizeF NoteSize(840, 560); // of the pages about the book, which say little

XmlNode::Ptr readXml(const QString& path)
{
    QString error;
    auto root = XmlNode::parse(readFile(path), &error);
    if (!root)
        throw std::runtime_error(qPrintable(path + ": " + error));
    return root;
}

// A missing child and an empty one look the same to the caller: both give an empty string.
QString childText(const XmlNode& node, QStringView name)
{
    const auto child = node.child(name);
    return child ? child->text().trimmed() : QString();
}

// Pages that are printed side by side, as one file of the book holds them.
class Sheet {
public:
    explicit Sheet(QSizeF pageSize = PageSize)
        : _pageSize(pageSize)
    {
    }

    // Only the address of the text is kept, so the text must outlive the sheet. The texts passed
    // here lie in _pages, which doesn't change after readText().
    void add(const PageText& text, const PageFrame& frame) { _pages.push_back({ &text, frame }); }
    void showAnswers(bool areShown)
    {
        for (auto& page : _pages)
            page.frame.showsAnswers = areShown;
    }

    QSizeF size() const { return { _pageSize.width() * qreal(_pages.size()), _pageSize.height() }; }

    // Pages are painted from left to right, each in its own coordinates. The areas come back in
    // those coordinates too and are moved by the same distance as the page, so that they fit the
    // whole sheet. Saving and restoring the painter keeps the shifts from adding up.
    std::vector<LinkedArea> paint(QPainter& painter) const
    {
        std::vector<LinkedArea> areas;
        qreal left = 0;
        for (const auto& page : _pages) {
            painter.save();
            painter.translate(left, 0);
            for (auto& area : PagePainter(painter, *page.text, page.frame).paint())
                areas.push_back({ area.link, area.place.translated(left, 0) });
            painter.restore();
            left += _pageSize.width();
        }
        return areas;
    }

    std::vector<LinkedArea> saveMovie(const QString& path) const
    {
        MovieDevice movie(size().toSize());
        QPainter painter(&movie);
        auto areas = paint(painter);
        painter.end();
        writeFile(path, movie.write());
        return areas;
    }

    // The width is that of one page, not of the sheet: two pages at 240 give a picture 480 pixels
    // wide.
    void savePicture(const QString& path, int pageWidth) const
    {
        const qreal scale = pageWidth / _pageSize.width();
        QImage picture((size() * scale).toSize(), QImage::Format_RGB32);
        picture.fill(Qt::white);
        QPainter painter(&picture);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.scale(scale, scale);
        paint(painter);
        painter.end();
        if (!picture.save(path, "jpeg", 88))
            throw std::runtime_error(qPrintable(path + ": can't be written"));
    }

private:
    struct Page {
        const PageText* text;
        PageFrame frame;
    };

    QSizeF _pageSize;
    std::vector<Page> _pages;
};

Sheet singlePage(const PageText& text, const PageFrame& frame, QSizeF size = PageSize)
{
    Sheet sheet(size);
    sheet.add(text, frame);
    return sheet;
}

// The place of an area in percent of its spread.
void writePlace(XmlNode& node, const QRectF& place)
{
    // The whole is always two pages wide: an area that covers just the right page gets x 50.00, y
    // 0.00, w 50.00 and h 100.00.
    const auto write = [&](const char* name, qreal part, qreal whole) {
        node.setAttribute(name, QString::number(100 * part / whole, 'f', 2));
    };
    write("x", place.x(), 2 * PageSize.width());
    write("y", place.y(), PageSize.height());
    write("w", place.width(), 2 * PageSize.width());
    write("h", place.height(), PageSize.height());
}

void savePdf(const QString& path, const PageText& text, const PageFrame& frame)
{
    QDir().mkpath(QFileInfo(path).path());
    QPdfWriter pdf(path);
    pdf.setTitle(text.title);
    pdf.setPageSize(QPageSize(QSizeF(210, 280), QPageSize::Millimeter));
    pdf.setPageMargins({});
    // Declared after the writer, so it is destroyed first and finishes the document while the
    // writer still exists.
    QPainter painter;
    if (!painter.begin(&pdf))
        throw std::runtime_error(qPrintable(path + ": can't be written"));
    // Without margins the width of the device is the full 210 mm. Both directions get the same
    // factor, so nothing is distorted.
    painter.scale(pdf.width() / PageSize.width(), pdf.width() / PageSize.width());
    PagePainter(painter, text, frame).paint();
}

} // namespace

BookFolder::BookFolder(const QString& sources, const QString& folder)
    : _sources(sources)
    , _folder(folder)
{
}

// The order matters: the copy has to be there before recipes work in it and lists are read from
// it, and texts and lists must be loaded before pages are painted.
void BookFolder::make()
{
    // Whatever the target folder held is deleted, so no file of an earlier build stays behind.
    QDir(_folder).removeRecursively();
    copyFolder(_sources + "/package", _folder);
    followRecipes(_folder + "/ressources", _sources + "/drawings");
    readText();
    const auto resources = readXml(_folder + "/XML/res.xml");
    // The table shares its nodes with the tree, so what link() adds to a resource is part of
    // res.xml when that is written below.
    for (const auto& item : resources->elements())
        _resources.insert(item->attribute(u"id"), item);
    _links = readXml(_folder + "/XML/links.xml");

    QDir().mkpath(_folder + "/pages/thumbs");
    const PageFrame frame{ .drawings = _sources + "/drawings" };
    const auto navigation = readXml(_folder + "/XML/nav.xml");
    // "p004-p005" puts both p004 and p005 into the table. It has to be complete before the first
    // spread is painted, because a link may lead to a page further on.
    for (const auto& spread : navigation->descendants(u"page")) {
        const auto code = spread->attribute(u"id");
        for (const auto& page : code.split('-'))
            _spreads.insert(page, code);
    }
    makePages(*navigation, frame);
    singlePage(textOf("cover"), frame).savePicture(_folder + "/pages/thumbs/cover.jpg", CoverWidth);
    for (const QString name : { "auteurs", "credits", "partenaires" })
        singlePage(textOf(name), frame, NoteSize).saveMovie(_folder + "/ressources/" + name + ".swf");
    // The look alone decides here; such a text needs no place in the navigation.
    for (const auto& page : std::as_const(_pages)) {
        if (page.look == "sheet")
            savePdf(_folder + "/ressources/documents/" + page.code + ".pdf", page, frame);
    }

    writeFile(_folder + "/XML/res.xml", resources->writeDocument().toUtf8());
    writeFile(_folder + "/XML/links.xml", _links->writeDocument().toUtf8());
}

void BookFolder::readText()
{
    QDirIterator files(_sources + "/text", { "*.txt" }, QDir::Files);
    while (files.hasNext()) {
        // When two pages have the same code, the one read last replaces the other.
        for (auto& page : readPages(files.next()))
            _pages[page.code] = std::move(page);
    }
}

// The reference is valid as long as _pages isn't changed.
const PageText& BookFolder::textOf(const QString& code) const
{
    const auto text = _pages.constFind(code);
    if (text == _pages.constEnd())
        throw std::runtime_error(qPrintable(code + ": nobody wrote this page"));
    return *text;
}

// Each section works on its own copy of the frame: a unit's title and number reach the sections
// and pages inside it, but not its neighbours. Units are counted through the whole book in the
// order of the navigation, since the counter belongs to the object. Elements other than pages and
// sections are passed over with all they contain.
void BookFolder::makePages(const XmlNode& parent, const PageFrame& frame)
{
    for (const auto& child : parent.elements()) {
        if (child->isElement(u"page"))
            makeSpread(*child, frame);
        if (!child->isElement(u"section"))
            continue;
        auto inner = frame;
        const auto info = child->child(u"info");
        if (info && childText(*info, u"section_type") == "unit") {
            inner.unit = childText(*info, u"title");
            inner.unitNumber = ++_lastUnit;
        }
        makePages(*child, inner);
    }
}

// "p004-p005" shows the texts p004 and p005 side by side.
void BookFolder::makeSpread(const XmlNode& page, const PageFrame& frame)
{
    const auto code = page.attribute(u"id");
    const auto folder = _folder + "/pages/";
    const auto info = page.child(u"info");
    Sheet spread;
    // Everything up to the first hyphen is the left page, the rest the right one; sx and dx hold
    // the numbers printed on them.
    for (const auto& [text, number] : { std::pair(code.section('-', 0, 0), childText(*info, u"sx")),
             std::pair(code.section('-', 1), childText(*info, u"dx")) }) {
        auto numbered = frame;
        numbered.number = number;
        spread.add(textOf(text), numbered);
        singlePage(textOf(text), numbered).savePicture(folder + "thumbs/" + text + ".jpg", ThumbnailWidth);
    }
    spread.savePicture(folder + "thumbs/" + childText(page, u"thumbnail"), ThumbnailWidth);

    std::vector<LinkedArea> areas;
    // The same sheet is painted again for each movie, with or without answers. Only the areas of
    // the last movie are kept, so a spread gets its links once, however many movies it has.
    for (const auto& file : page.elements(u"vector_file")) {
        spread.showAnswers(file->attribute(u"type") == "zoom_correct");
        areas = spread.saveMovie(folder + file->text().trimmed());
    }
    for (const auto& area : areas)
        link(code, area);
}

// An enlarged part of a page shows what its link covers, unless the resource list says otherwise.
void BookFolder::link(const QString& spread, const LinkedArea& area)
{
    // The first word names the target, the others are attributes: "p012 a=b" on a spread sets
    // res_id to the spread that holds p012, and a to "b".
    const auto words = area.link.split(' ');
    // A code that is no page of a spread is kept as it is and looked up among the resources below.
    const auto code = _spreads.value(words.front(), words.front());
    auto link = _links->append(XmlNode::element("link"));
    link->setAttribute("res_id", code);
    link->setAttribute("target_id", spread);
    writePlace(*link, area.place);
    for (const auto& word : words.mid(1))
        link->setAttribute(word.section('=', 0, 0), word.section('=', 1));

    if (_spreads.contains(words.front()))
        return;
    const auto resource = _resources.value(code);
    if (!resource)
        throw std::runtime_error(qPrintable(spread + ": nothing is called " + code));
    // The first link to such a resource sets the window; later ones find it there and leave it
    // alone.
    if (childText(*resource, u"resource_file") == spread && !resource->child(u"capture_window"))
        writePlace(*resource->append(XmlNode::element("capture_window")), area.place);
}

} // namespace samplebook
