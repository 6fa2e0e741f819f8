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

QString childText(const XmlNode& node, QStringView name)
{
    const auto child = node.child(name);
    return child ? child->text().trimmed() : QString();
}

// The place of an area in percent of the page.
void writePlace(XmlNode& node, const QRectF& place)
{
    const auto write = [&](const char* name, qreal part, qreal whole) {
        node.setAttribute(name, QString::number(100 * part / whole, 'f', 2));
    };
    write("x", place.x(), PageSize.width());
    write("y", place.y(), PageSize.height());
    write("w", place.width(), PageSize.width());
    write("h", place.height(), PageSize.height());
}

void saveMovie(const QString& path, const PageText& text, const PageFrame& frame,
    std::vector<LinkedArea>* areas = nullptr, QSizeF size = PageSize)
{
    MovieDevice movie(size.toSize());
    QPainter painter(&movie);
    auto found = PagePainter(painter, text, frame).paint();
    painter.end();
    writeFile(path, movie.write());
    if (areas)
        *areas = std::move(found);
}

void savePicture(const QString& path, const PageText& text, const PageFrame& frame, int width)
{
    const qreal scale = width / PageSize.width();
    QImage picture((PageSize * scale).toSize(), QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(scale, scale);
    PagePainter(painter, text, frame).paint();
    painter.end();
    if (!picture.save(path, "jpeg", 88))
        throw std::runtime_error(qPrintable(path + ": can't be written"));
}

void savePdf(const QString& path, const PageText& text, const PageFrame& frame)
{
    QDir().mkpath(QFileInfo(path).path());
    QPdfWriter pdf(path);
    pdf.setTitle(text.title);
    pdf.setPageSize(QPageSize(QSizeF(210, 280), QPageSize::Millimeter));
    pdf.setPageMargins({});
    QPainter painter;
    if (!painter.begin(&pdf))
        throw std::runtime_error(qPrintable(path + ": can't be written"));
    painter.scale(pdf.width() / PageSize.width(), pdf.width() / PageSize.width());
    PagePainter(painter, text, frame).paint();
}

} // namespace

BookFolder::BookFolder(const QString& sources, const QString& folder)
    : _sources(sources)
    , _folder(folder)
{
}

void BookFolder::make()
{
    QDir(_folder).removeRecursively();
    copyFolder(_sources + "/package", _folder);
    followRecipes(_folder + "/ressources", _sources + "/drawings");
    readText();
    const auto resources = readXml(_folder + "/XML/res.xml");
    for (const auto& item : resources->elements())
        _resources.insert(item->attribute(u"id"), item);
    _links = readXml(_folder + "/XML/links.xml");

    QDir().mkpath(_folder + "/pages/thumbs");
    const PageFrame frame{ .drawings = _sources + "/drawings" };
    savePicture(_folder + "/pages/thumbs/cover.jpg", textOf("cover"), frame, CoverWidth);
    makePages(*readXml(_folder + "/XML/nav.xml"), frame);
    for (const QString name : { "auteurs", "credits", "partenaires" })
        saveMovie(_folder + "/ressources/" + name + ".swf", textOf(name), frame, nullptr, NoteSize);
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
        for (auto& page : readPages(files.next()))
            _pages[page.code] = std::move(page);
    }
}

const PageText& BookFolder::textOf(const QString& code) const
{
    const auto text = _pages.constFind(code);
    if (text == _pages.constEnd())
        throw std::runtime_error(qPrintable(code + ": nobody wrote this page"));
    return *text;
}

void BookFolder::makePages(const XmlNode& parent, const PageFrame& frame)
{
    for (const auto& child : parent.elements()) {
        if (child->isElement(u"page"))
            makePage(*child, frame);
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

void BookFolder::makePage(const XmlNode& page, PageFrame frame)
{
    const auto code = page.attribute(u"id");
    const auto& text = textOf(code);
    frame.number = childText(*page.child(u"info"), u"title");

    const auto folder = _folder + "/pages/";
    std::vector<LinkedArea> areas;
    for (const auto& file : page.elements(u"vector_file")) {
        frame.showsAnswers = file->attribute(u"type") == "zoom_correct";
        saveMovie(folder + file->text().trimmed(), text, frame, &areas);
    }
    frame.showsAnswers = false;
    savePicture(folder + "thumbs/" + childText(page, u"thumbnail"), text, frame, ThumbnailWidth);
    for (const auto& area : areas)
        link(code, area);
}

// An enlarged part of a page shows what its link covers, unless the resource list says otherwise.
void BookFolder::link(const QString& page, const LinkedArea& area)
{
    const auto words = area.link.split(' ');
    auto link = _links->append(XmlNode::element("link"));
    link->setAttribute("res_id", words.front());
    link->setAttribute("target_id", page);
    writePlace(*link, area.place);
    for (const auto& word : words.mid(1))
        link->setAttribute(word.section('=', 0, 0), word.section('=', 1));

    if (_pages.contains(words.front()))
        return;
    const auto resource = _resources.value(words.front());
    if (!resource)
        throw std::runtime_error(qPrintable(page + ": nothing is called " + words.front()));
    if (childText(*resource, u"resource_file") == page && !resource->child(u"capture_window"))
        writePlace(*resource->append(XmlNode::element("capture_window")), area.place);
}

} // namespace samplebook
