/*
 * Makes the folders of a book and of a user's data out of counters, and drives packing and import
 * as blocking calls. writeBook() puts the XML files together from small writers that share one
 * scheme of names: "r7" for an item, pageCode() for a page. Links, captures and user data refer to
 * pages by that code, so a change of the scheme must reach all of them. packFolder() and
 * openBook() wait in an event loop of their own until the engine reports its end.
 */
#include "MadeBook.h"

#include "books/PathUtil.h"
#include "books/Schema.h"
#include "books/ZARNUtilityCompression.h"
#include "books/ZarnMng.h"

#include <QDir>
#include <QEventLoop>
#include <QXmlStreamWriter>

#include <functional>

namespace tests {
namespace {

void writeFile(const QString& path, const QByteArray& bytes)
{
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        qFatal("%s can't be written", qUtf8Printable(path));
}

// An XML file whose root holds what `fill` writes.
void writeXml(const QString& path, const QString& root, const std::function<void(QXmlStreamWriter&)>& fill)
{
    // Collected in memory and written in one go. writeEndDocument() closes whatever is still open,
    // which `fill` may rely on: writeNavigation() leaves its last section open.
    QByteArray bytes;
    QXmlStreamWriter xml(&bytes);
    xml.setAutoFormatting(true);
    xml.writeStartDocument();
    xml.writeStartElement(root);
    fill(xml);
    xml.writeEndDocument();
    writeFile(path, bytes);
}

QString pageCode(int page)
{
    // Padded to four digits: 7 gives "p0007", and 10000 grows to "p10000".
    return QString("p%1").arg(page, 4, 10, QChar('0'));
}

void writePage(QXmlStreamWriter& xml, int page)
{
    const auto code = pageCode(page);
    xml.writeStartElement("page");
    xml.writeAttribute("id", code);
    xml.writeStartElement("info");
    xml.writeTextElement(page % 2 ? "dx" : "sx", QString::number(page));
    xml.writeTextElement("title", QString::number(page));
    xml.writeEndElement();
    xml.writeTextElement("thumbnail", code + ".jpg");
    xml.writeTextElement("vector_file", code + ".swf");
    xml.writeEndElement();
}

// Starts a section at pages 1, 11, 21 and so on. With 25 pages these are "s1", "s11" and "s21",
// the last with five pages; page 11 gives "Chapitre 2", for 11 / 10 + 1 = 2.
void writeNavigation(QXmlStreamWriter& xml, const BookSize& size)
{
    constexpr int PagesInSection = 10;
    xml.writeStartElement("info");
    xml.writeTextElement("title", "Un grand livre");
    xml.writeTextElement("sub_title", "Cycle 4");
    xml.writeTextElement("title_long", "Un très grand livre");
    xml.writeTextElement("subtitle", "A. Martin");
    xml.writeTextElement("thumbnail", "cover.jpg");
    xml.writeEndElement();
    for (int page = 1; page <= size.pages; ++page) {
        if (page % PagesInSection == 1) {
            // At page 1 no section is open yet, and this would close the root element.
            if (page > 1)
                xml.writeEndElement();
            xml.writeStartElement("section");
            xml.writeAttribute("id", QString("s%1").arg(page));
            xml.writeStartElement("info");
            xml.writeTextElement("title", QString("Chapitre %1").arg(page / PagesInSection + 1));
            xml.writeTextElement("section_type", "unit");
            xml.writeTextElement("thumbnail", "unit.jpg");
            xml.writeEndElement();
        }
        writePage(xml, page);
    }
}

void writeItem(QXmlStreamWriter& xml, int item, const BookSize& size)
{
    static const char* const types[]
        = { "audio", "video", "image", "exercise", "link", "zip", "karaoke", "zoom" };
    const QString type = types[item % std::size(types)];
    xml.writeStartElement("item");
    xml.writeAttribute("id", QString("r%1").arg(item));
    xml.writeAttribute("type", type);
    xml.writeAttribute("icon", type == "exercise" ? "exe" : type);
    xml.writeAttribute("category", "");
    xml.writeTextElement("title", QString("Activité %1 : l’eau et la forêt").arg(item));
    // A zoom names a page in place of a file: item 7 of 400 pages gives "p0008". From eight items
    // on, size.pages must therefore not be 0.
    xml.writeTextElement("resource_file",
        type == "zoom" ? pageCode(item % size.pages + 1) : QString("r%1/file.xml").arg(item));
    if (type == "zoom") {
        xml.writeStartElement("capture_window");
        // One number for all four sides: item 7 gives 17.5, item 47 again. The highest is 49.5, so
        // position and size together stay below 100.
        for (const char* side : { "x", "y", "w", "h" })
            xml.writeAttribute(side, QString::number(10.5 + item % 40));
        xml.writeEndElement();
    }
    xml.writeEndElement();
}

// Items and pages repeat at different intervals: with the default size, link 5000 is back at "r0"
// but lies on page 201. Neither count may be 0 here.
void writeLink(QXmlStreamWriter& xml, int link, const BookSize& size)
{
    xml.writeEmptyElement("link");
    xml.writeAttribute("res_id", QString("r%1").arg(link % size.items));
    xml.writeAttribute("target_id", pageCode(link % size.pages + 1));
    xml.writeAttribute("align", link % 2 ? "top-left" : "top-right");
    xml.writeAttribute("x", QString::number(link % 90 + 0.25));
    xml.writeAttribute("y", QString::number(link % 80 + 0.5));
    xml.writeAttribute("w", "12.5");
    xml.writeAttribute("h", "8");
}

} // namespace

void writeBook(const QString& folder, const BookSize& size)
{
    writeFile(folder + "/XML/lim.xml",
        "<lim><page><directory>pages</directory></page>"
        "<page_preview><directory>thumbs</directory></page_preview></lim>");
    writeXml(folder + "/XML/nav.xml", "nav", [&](auto& xml) { writeNavigation(xml, size); });
    writeXml(folder + "/XML/res.xml", "res", [&](auto& xml) {
        for (int item = 0; item < size.items; ++item)
            writeItem(xml, item, size);
    });
    writeXml(folder + "/XML/links.xml", "links", [&](auto& xml) {
        for (int link = 0; link < size.links; ++link)
            writeLink(xml, link, size);
    });
    // The same paths that writeItem() puts into "resource_file": file 3 belongs to item "r3".
    for (int file = 0; file < size.files; ++file)
        writeFile(QString("%1/ressources/r%2/file.xml").arg(folder).arg(file), QByteArray::number(file));
}

// Resource and link are tied by code, not by id, which is 1 throughout: "USER-0" lies on "p0001",
// and so does "USER-400". The targets run up to page 400, so a smaller book may lack some of them.
void writeUserData(const QString& folder, int resources)
{
    QByteArrayList rows;
    QByteArrayList links;
    const QByteArray dates = R"("created_at":"2024-03-05T10:00:00Z","updated_at":"2024-03-06T11:30:00Z")";
    for (int i = 0; i < resources; ++i) {
        const auto code = "USER-" + QByteArray::number(i);
        rows.append(R"({"id":1,"resource_code":")" + code + R"(","title":"Ma note","description":null,)"
            + R"("content":"{\"value\":\"<annotations/>\"}","value":0,"user_id":99,"resource_type_id":17,)"
            + R"("learning_type_id":0,)" + dates + "}");
        links.append(R"({"id":1,"user_id":99,"details":null,"book_id":1,"resource_id":")" + code
            + R"(","target_id":")" + pageCode(i % 400 + 1).toUtf8() + R"(","order":0,)" + dates + "}");
    }
    writeFile(folder + "/res.json", "[" + rows.join(",") + "]");
    writeFile(folder + "/links.json", "[" + links.join(",") + "]");
}

void cutNetwork()
{
    // Changes the environment of the whole process and isn't undone here, so later tests in it are
    // cut off too.
    for (const auto* server : { "TESSARO_CATALOGUE_URL", "TESSARO_PROBE_URL", "TESSARO_CLASSES_URL" })
        qputenv(server, "http://127.0.0.1:1"); // where nobody answers
}

void useFolders(const QString& folder)
{
    cutNetwork();
    QDir().mkpath(folder + "/data/assets");
    books::writeEmptyDatabase(folder + "/data/assets/default.sqlite3");
    QFile::link(TESSARO_DATA "/resources", folder + "/data/resources");
    books::PathUtil::getInstance().setAppDirectory(folder);
    books::PathUtil::getInstance().setLocalStore(folder);
}

QString packFolder(const QString& folder, const QString& name)
{
    // The package goes beside the folder. With a slash at its end, absolutePath() would be the
    // folder itself, and the package would land inside what is being packed.
    const auto destination = QFileInfo(folder).absolutePath();
    books::ZARNUtilityCompression engine;
    runtime::Owner owner;
    QEventLoop loop;
    engine.listen(books::ZARNEventFile::CREATE_COMPLETE, &owner, [&] { loop.quit(); });
    engine.compress(folder, destination, name);
    // After an error at once, the loop isn't entered, as no completion may come to end it. quit()
    // has no effect before exec(), hence the completion has to arrive from within the loop.
    if (engine.errorText().isEmpty())
        loop.exec();
    return destination + "/" + name + ".zarn";
}

QString openBook(const QString& package)
{
    QString outcome;
    runtime::Owner owner;
    QEventLoop loop;
    auto& manager = books::ZarnMng::getInstance();
    const auto end = [&](const QString& text) {
        outcome = text;
        loop.quit();
    };
    manager.listen(books::ZarnMng::COMPLETE, &owner, [&] { end("complete"); });
    manager.listen(books::ZarnMng::ERROR, &owner, [&](auto& event) { end(event.info().toText()); });
    manager.setFile(package);
    // The import may end within setFile(). Then quit() came before exec() and is lost, so a filled
    // outcome must keep the loop from starting, or it would go on waiting.
    if (outcome.isEmpty())
        loop.exec();
    return outcome;
}

} // namespace tests
