#include "books/BookImport.h"

#include "books/LinkListImport.h"
#include "books/NavigationImport.h"
#include "books/ResourceListImport.h"
#include "books/UserDataImport.h"
#include "runtime/values/Json.h"
#include "runtime/values/Xml.h"

#include <QFile>

namespace books {

using runtime::Value;
using runtime::XmlNode;

namespace {

template <class Row>
std::vector<Row> readTable(const QString& file)
{
    QFile table(file);
    const auto content = table.open(QIODevice::ReadOnly)
        ? runtime::json::parse(QByteArrayView(table.readAll()))
        : std::nullopt;
    std::vector<Row> rows;
    if (content) {
        for (const auto& row : content->items())
            rows.push_back(Row::read(row));
    }
    return rows;
}

// The text of a path of elements; empty when one of them is missing.
QString textAt(XmlNode::Ptr node, std::initializer_list<QStringView> names)
{
    for (auto name : names)
        node = node ? node->child(name) : nullptr;
    return node ? node->text().trimmed() : QString();
}

Value specialChars(const XmlNode& root)
{
    const auto element = root.child(u"special_chars");
    if (!element)
        return nullptr;
    auto sets = Value::list();
    for (const auto& set : element->elements(u"set"))
        sets.append(set);
    return sets;
}

} // namespace

BookImport::Result BookImport::run() const
{
    Result result;
    auto learningTypes = readTable<LearningTypeRow>(resourcesFolder + "/learning_types.json");
    auto resourceTypes = readTable<ResourceTypeRow>(resourcesFolder + "/resource_types.json");
    if (learningTypes.empty() || resourceTypes.empty()) {
        result.error = "Des fichiers de l’application manquent.";
        return result;
    }
    BookBuilder book(std::move(learningTypes), std::move(resourceTypes));
    result.log << QString("max res_id: %1 asset_id: %2").arg(book.lastResourceId()).arg(book.lastAssetId());

    const auto limFile = package->get("XML/lim.xml");
    const auto lim = limFile ? XmlNode::parse(QByteArrayView(*limFile)) : XmlNode::element("lim");
    if (!lim) {
        result.log << "error getting lim.xml";
        result.error = "Le fichier du livre est endommagé.";
        return result;
    }
    result.special_chars = specialChars(*lim);

    const auto readPackageFile = [&](const char* name, const auto& addAll) {
        const auto bytes = package->get(QString("XML/") + name);
        if (!bytes || !addAll(*bytes))
            result.log << QString("error getting ") + name;
    };
    const PageFolders folders{ "zarn:/" + textAt(lim, { u"page", u"directory" }),
        textAt(lim, { u"page_preview", u"directory" }) };
    readPackageFile("nav.xml", [&](const QByteArray& xml) {
        NavigationImport navigation(book, folders);
        const bool isSound = navigation.run(xml);
        result.printable = navigation.isPrintable();
        return isSound;
    });
    readPackageFile("res.xml", [&](const QByteArray& xml) {
        ResourceListImport resources(book, teacherFiles);
        const bool isSound = resources.run(xml);
        result.teacherRes = resources.teacherResources();
        return isSound;
    });
    readPackageFile("links.xml", [&](const QByteArray& xml) {
        const auto missing = importLinks(book, xml);
        result.log << QStringList(missing.value_or(0), "res || tgt NULL");
        return missing.has_value();
    });

    for (const auto& file : importUserData(book, userDataFolder, result.error))
        result.log << "damaged, set aside: " + file;
    result.rows = book.take();
    return result;
}

} // namespace books
