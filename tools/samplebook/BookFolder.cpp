#include "BookFolder.h"

#include "Files.h"
#include "MovieDevice.h"

#include <QDir>
#include <QDirIterator>
#include <QPainter>

#include <stdexcept>

using runtime::XmlNode;

namespace samplebook {
namespace {

constexpr int CoverWidth = 480;
constexpr int ThumbnailWidth = 240;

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

QString percent(qreal part, qreal whole)
{
    return QString::number(100 * part / whole, 'f', 2);
}

QImage smallPicture(const PageText& text, const PageFrame& frame, int width)
{
    const qreal scale = width / PageSize.width();
    QImage picture((PageSize * scale).toSize(), QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.scale(scale, scale);
    PagePainter(painter, text, frame).paint();
    return picture;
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
    readText();
    QDir().mkpath(_folder + "/pages/thumbs");
    makeCover();
    _resources = readXml(_folder + "/XML/res.xml");
    _links = readXml(_folder + "/XML/links.xml");
    makePages(*readXml(_folder + "/XML/nav.xml"), { .drawings = _sources + "/drawings" });
    writeXml("res", *_resources);
    writeXml("links", *_links);
}

void BookFolder::readText()
{
    QDirIterator files(_sources + "/text", { "*.txt" }, QDir::Files);
    while (files.hasNext()) {
        for (auto& page : readPages(files.next()))
            _pages.insert(page.code, std::move(page));
    }
}

void BookFolder::makeCover() const
{
    const PageFrame frame{ .drawings = _sources + "/drawings" };
    smallPicture(textOf("cover"), frame, CoverWidth).save(_folder + "/pages/thumbs/cover.jpg", "jpeg", 90);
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

    MovieDevice movie(PageSize.toSize());
    QPainter painter(&movie);
    const auto areas = PagePainter(painter, text, frame).paint();
    painter.end();
    for (const auto& area : areas)
        link(code, area);

    const auto pages = _folder + "/pages/";
    writeFile(pages + childText(page, u"vector_file"), movie.write());
    smallPicture(text, frame, ThumbnailWidth)
        .save(pages + "thumbs/" + childText(page, u"thumbnail"), "jpeg", 85);
}

void BookFolder::link(const QString& page, const LinkedArea& area)
{
    auto link = _links->append(XmlNode::element("link"));
    link->setAttribute("res_id", area.link.section(' ', 0, 0));
    link->setAttribute("target_id", page);
    link->setAttribute("x", percent(area.place.x(), PageSize.width()));
    link->setAttribute("y", percent(area.place.y(), PageSize.height()));
    link->setAttribute("w", percent(area.place.width(), PageSize.width()));
    link->setAttribute("h", percent(area.place.height(), PageSize.height()));
}

void BookFolder::writeXml(const QString& name, const XmlNode& root) const
{
    writeFile(_folder + "/XML/" + name + ".xml", root.writeDocument().toUtf8());
}

} // namespace samplebook
