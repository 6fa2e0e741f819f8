#include "books/LinkList.h"
#include "books/NavigationImport.h"
#include "books/ResourceImport.h"
#include "books/UserData.h"
#include "books/XmlText.h"

#include "runtime/values/Json.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <filesystem>

using namespace books;
using runtime::Value;

namespace {

class Import : public testing::Test {
protected:
    void readNavigation(const QByteArray& content)
    {
        ASSERT_TRUE(NavigationImport(book, { "zarn:/pages", "thumbs" }).run("<nav>" + content + "</nav>"));
    }

    void takeRows()
    {
        if (rows.resources.empty())
            rows = book.take();
    }

    void readResources(const QByteArray& content)
    {
        ResourceImport resources(book);
        const auto items = ResourceItem::readAll("<res>" + content + "</res>");
        EXPECT_TRUE(items);
        for (const auto& item : *items)
            resources.add(item);
    }

    const ResourceRow& resource(const QString& code)
    {
        static const ResourceRow none;
        takeRows();
        const auto found = std::find_if(rows.resources.rbegin(), rows.resources.rend(),
            [&](const auto& row) { return row.resource_code == code; });
        return found != rows.resources.rend() ? *found : none;
    }

    // Every link as "resource>target:order", by their codes; the book is "book".
    QString links()
    {
        takeRows();
        const auto code = [&](qint64 id) {
            for (const auto& row : rows.resources) {
                if (row.id == id)
                    return row.resource_type_id == 12 ? QString("book") : row.resource_code;
            }
            return QString::number(id);
        };
        QStringList texts;
        for (const auto& link : rows.links)
            texts << QString("%1>%2:%3").arg(code(link.resource_id), code(link.target_id)).arg(link.order);
        return texts.join(' ');
    }

    static QString files(const ResourceRow& row)
    {
        QStringList texts;
        for (const auto& asset : row.assets)
            texts << asset.use + '=' + asset.filename
                    + (asset.compression.isEmpty() ? "" : "(" + asset.compression + ")");
        return texts.join(' ');
    }

    static LearningTypeRow learningType()
    {
        LearningTypeRow type;
        type.resource = ResourceRow{};
        type.resource->id = 40;
        type.resource->assets.resize(1);
        type.resource->assets[0].id = 70;
        return type;
    }

    BookBuilder book{ { learningType() }, {} };
    BookRows rows;
};

const QByteArray page12 = "<page id='p12'><info><sx>12</sx><title>12</title></info></page>";

} // namespace

TEST_F(Import, linksPagesAndSectionsInReadingOrder)
{
    readNavigation(R"(
        <info><title>Sciences</title></info>
        <page id="p1"/>
        <section id="v1"><info><section_type>volume</section_type></info>
            <section id="u1"><info><section_type>unit</section_type></info><page id="p2"/><page id="p3"/></section>
            <appendix><page id="hidden"/></appendix>
        </section>
        <section id="s2"/>)");
    EXPECT_EQ(links(),
        "book>0:0 p1>book:1 v1>book:1 u1>book:1 u1>v1:1 p2>v1:2 p2>book:2 p2>u1:2 p3>book:3 p3>u1:3 "
        "s2>book:3 "
        "page_settings>book:0 exe_settings>book:0");
    EXPECT_EQ(rows.resources.front().id, 41); // behind the icons of the learning types
    EXPECT_EQ(rows.resources.front().assets.front().id, 71);
    EXPECT_EQ(rows.links.front().id, 2);
    EXPECT_EQ(resource("v1").content, R"({"label":"","skin":"volume"})");
    EXPECT_EQ(resource("u1").content, R"({"label":"","skin":"unit1"})");
    EXPECT_EQ(resource("s2").content, R"({"label":"","skin":"rb1"})");
}

TEST_F(Import, describesTheBookAndItsPages)
{
    readNavigation(R"(
        <info><title> Sciences </title><sub_title>6e</sub_title><title_long>Sciences 6e</title_long>
            <subtitle>A. Martin</subtitle><thumbnail>c.jpg</thumbnail></info>
        <page id="p1"><info><sx>2</sx><dx>3</dx><title>2-3</title></info><thumbnail>p1.jpg</thumbnail>
            <vector_file>p1/v.dat</vector_file><vector_file type="zoom_correct">s.dat</vector_file>
            <vector_file type="print">x.dat</vector_file></page>
        <page id="p2"><info><dx>4</dx></info></page>)");
    const auto& bookRow = resource("ed048ecb34024ea59fc19f53a6e55372");
    EXPECT_EQ(bookRow.title, "Sciences");
    EXPECT_EQ(bookRow.description, "6e");
    EXPECT_EQ(
        bookRow.content, R"({"title_long":"Sciences 6e","default_printable":true,"authors":"A. Martin"})");
    EXPECT_EQ(files(bookRow), "index_img=zarn:/pages/thumbs/c.jpg");
    EXPECT_EQ(resource("p1").title, "2 - 3");
    EXPECT_EQ(resource("p1").content, R"({"dx":"3","sx":"2","label":"2-3"})");
    EXPECT_EQ(files(resource("p1")),
        "page_thumb=zarn:/pages/thumbs/p1.jpg page_swf=zarn:/pages/p1/v.dat "
        "page_swf_correct=zarn:/pages/s.dat");
    EXPECT_EQ(resource("p2").title, "4");
    EXPECT_EQ(files(resource("p2")), "");
    EXPECT_EQ(files(resource("exe_settings")), "settings:exercise=zarn:/XML/_defaults.xml");
}

TEST_F(Import, forbidsPrintingOnlyWhenTheBookSaysSo)
{
    for (const auto& [text, printable] : { std::pair("false", false), { "False", true }, { "", true } }) {
        NavigationImport navigation(book, {});
        EXPECT_TRUE(navigation.run(QByteArray("<nav default_printable='") + text + "'/>"));
        EXPECT_EQ(navigation.isPrintable(), printable) << text;
    }
}

TEST_F(Import, takesNothingFromADamagedFile)
{
    EXPECT_FALSE(NavigationImport(book, {}).run("<nav><page id='p1'/></nav"));
    EXPECT_FALSE(ResourceItem::readAll("<res><item id='r1'/><item></res>"));
    EXPECT_FALSE(LinkList::read("<links><link/></links"));
    EXPECT_FALSE(LinkList::read(""));
    rows = book.take();
    EXPECT_TRUE(rows.resources.empty() && rows.links.empty());

    const QByteArray deep(100000, ' ');
    EXPECT_FALSE(NavigationImport(book, {}).run(QByteArray(deep).replace(" ", "<section>")));
}

TEST_F(Import, readsUtf8WhateverTheFileSays)
{
    for (const auto* encoding : { "UTF-8", "ISO-8859-1" }) {
        const auto items = ResourceItem::readAll(QByteArray("<?xml version='1.0' encoding='") + encoding
            + "'?><res><item><title>L’été</title></item><item><title>\xE9t\xE9</title></item></res>");
        ASSERT_TRUE(items) << encoding;
        EXPECT_EQ(items->at(0).title, "L’été") << encoding;
        EXPECT_EQ(items->at(1).title, "\uFFFDt\uFFFD") << encoding; // a wrong byte costs its letter
    }
}

TEST_F(Import, turnsEveryKindOfItemIntoItsResource)
{
    const struct {
        const char* attributes;
        const char* content;
        int type;
        const char* assets;
        const char* stored; // besides "category"
    } cases[] = {
        { "type='audio'", "<resource_file>a.mp3</resource_file>", 1, "launch_file=zarn:/ressources/a.mp3",
            "" },
        { "type='video'", "<resource_file>a</resource_file>", 2, "launch_file=zarn:/ressources/a", "" },
        { "type='image'", "<resource_file>a</resource_file>", 3, "launch_file=zarn:/ressources/a", "" },
        { "type='swf'", "<resource_file>a</resource_file>", 23, "launch_file=zarn:/ressources/a", "" },
        { "type='other'", "<resource_file>a</resource_file>", 8, "launch_file=zarn:/ressources/a", "" },
        { "type='poster'", "<resource_file>a</resource_file>", 8, "launch_file=zarn:/ressources/a", "" },
        { "", "<resource_file>a</resource_file>", 0, "launch_file=zarn:/ressources/a", "" },
        { "type='exercise'", "<resource_file>e/1/x.xml</resource_file>", 5,
            "launch_file=zarn:/ressources/e/1/x.xml folder=zarn:/ressources/e/1/", "" },
        { "type='exercise'", "<resource_file>e\\x.xml</resource_file>", 5,
            "launch_file=zarn:/ressources/e\\x.xml folder=zarn:/ressources/e/", "" },
        { "type='link'", "<resource_file>http://a/?b&amp;c</resource_file>", 7, "",
            R"("url":"http://a/?b&c","external_browser":true)" },
        { "type='zip'", "<resource_file>a</resource_file><launcher_file>null</launcher_file>", 8,
            "launch_file=zarn:/ressources/a(zip)", "" },
        { "type='zip'", "<resource_file>a</resource_file><launcher_file>i.html;out</launcher_file>", 23,
            "launch_file=zarn:/ressources/a(zip)", R"("external_browser":true,"launch_file":"i.html")" },
        { "type='zip'", "<resource_file>a</resource_file><launcher_file>partner</launcher_file>", 40,
            "launch_file=zarn:/ressources/a(zip)", R"("launch_file":"partner")" },
        { "type='karaoke' display='type1'",
            "<background_image x='1.5' y='' padding='9'>i</background_image><captions_file "
            "padding='3'>c</captions_file>"
            "<resource_file>m</resource_file>",
            25, "image=zarn:/ressources/i captions=zarn:/ressources/c media=zarn:/ressources/m",
            R"("display":"type1","x":1.5,"padding":3)" },
        { "type='karaoke'", "<background_image x='1'/>", 25, "", "" },
        { "type='capture'", "<resource_file>a</resource_file><capture_window x='1'/>", 26,
            "launch_file=zarn:/ressources/a", "" },
        { "type='zoom_edit'", "<resource_file>p12</resource_file>", 15, "",
            R"("x":0,"y":0,"width":0,"height":0,"rotation":0,"resource_file":"p12")" },
        { "type='zoom_correct'", "<capture_window x='1' y='2' w='3' h='4' rotation='5'/>", 26, "",
            R"("x":1,"y":2,"width":3,"height":4,"rotation":5,"resource_file":"","zoom_correct":true)" },
        { "type='crop'", "<capture_window w='3'/>", 26, "",
            R"("x":0,"y":0,"width":3,"height":0,"rotation":0,"resource_file":"")" },
    };
    readNavigation(page12);
    for (const auto& item : cases) {
        SCOPED_TRACE(std::string(item.attributes) + item.content);
        readResources(
            QByteArray("<item category='c' id='r' ") + item.attributes + ">" + item.content + "</item>");
    }
    rows = book.take();
    auto row = rows.resources.end() - std::size(cases);
    for (const auto& item : cases) {
        SCOPED_TRACE(std::string(item.attributes) + item.content);
        EXPECT_EQ(row->resource_type_id, item.type);
        EXPECT_EQ(files(*row), item.assets);
        const QString stored = item.stored;
        EXPECT_EQ(row->content, R"({"category":"c")" + (stored.isEmpty() ? "" : "," + stored) + "}");
        ++row;
    }
}

TEST_F(Import, hangsPartsOfPagesOnTheirPage)
{
    readNavigation(page12);
    readResources(R"(
        <item id="z1" type="zoom"><resource_file>p12</resource_file></item>
        <item id="z2" type="zoom"><title>La Seine</title><resource_file>p12</resource_file></item>
        <item id="z3" type="capture"><resource_file>p12</resource_file><capture_window/></item>
        <item id="z4" type="zoom"><resource_file>p99</resource_file></item>)");
    EXPECT_TRUE(links().endsWith("p12>z1:0 p12>z2:0 p12>z3:0"));
    EXPECT_EQ(resource("z1").title, "Image 12");
    EXPECT_EQ(resource("z2").title, "La Seine");
    EXPECT_EQ(files(resource("z3")), "");
    EXPECT_EQ(resource("z4").title, "");
}

// A few packed kilobytes may hold millions of them.
TEST_F(Import, takesAFileOfFarTooManyRecordsForADamagedOne)
{
    const int most = PackageXml::MostRecords;
    const auto list = [](const char* record, int count) {
        return "<list>" + QByteArray(record).repeated(count) + "</list>";
    };
    EXPECT_TRUE(LinkList::read(list("<link/>", most)));
    EXPECT_FALSE(LinkList::read(list("<link/>", most + 1)));
    EXPECT_FALSE(ResourceItem::readAll(list("<item/>", most + 1)));
    EXPECT_FALSE(NavigationImport(book, {}).run(list("<page/>", most + 1)));
}

TEST_F(Import, describesWhereResourcesStandOnPages)
{
    readNavigation(page12);
    readResources("<item id='a' type='audio'/><item id='z' type='zoom'/>");
    const auto plain = LinkList::read("<links><link res_id='a' target_id='p12'/><link res_id='a'/></links>");
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->addTo(book), 1); // one names no page
    const auto styled = LinkList::read(R"(<links default_visibility="false" default_color="0xFF0000"
        default_bounds_alpha="0.5" default_zoomedit_fontsize="12">
        <link res_id="z" target_id="p12" x="12.50" y="0" w="" rotation="-3"/>
        <link res_id="a" target_id="p12" visibility="true" align="top-left" color="0x00FF00" bounds_alpha="1"
            orientation="left" h="7"/></links>)");
    ASSERT_TRUE(styled);
    EXPECT_EQ(styled->addTo(book), 0);
    rows = book.take();
    const char* const expected[] = {
        R"({"icon_visibility":true,"icon_align":"right","bounds_color":null,"bounds_alpha":1,)"
        R"("zoom_edit_fontsize":9,"icon_inside":true})",
        R"({"icon_scale":0.35,"icon_visibility":false,"icon_align":"right","bounds_color":"0xFF0000",)"
        R"("bounds_alpha":0.5,"x":12.5,"y":0,"rotation":-3,"zoom_edit_fontsize":12,"icon_inside":true})",
        R"({"icon_visibility":true,"icon_align":"left","bounds_color":"0x00FF00","bounds_alpha":1,)"
        R"("bounds_orientation":"left","height":7,"zoom_edit_fontsize":12,"icon_inside":true})",
    };
    auto link = rows.links.end() - std::size(expected);
    for (const auto* details : expected)
        EXPECT_EQ((link++)->details, details);
}

class SavedData : public Import {
protected:
    void write(const char* name, const QByteArray& bytes)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    UserData read()
    {
        auto data = UserData::read(folder.path());
        EXPECT_EQ(data.error(), "");
        return data;
    }

    QTemporaryDir folder;
};

TEST_F(SavedData, tiesTheUsersRowsToThisBook)
{
    readNavigation(page12);
    write("res.json",
        R"([{"id":5,"resource_code":"NOTE","user_id":99,"assets":[{"id":5,"filename":"userfile:/a/b"}]}])");
    write("links.json", R"([{"id":5,"user_id":99,"resource_id":"NOTE","target_id":"p12","order":2},
        {"id":6,"user_id":99,"resource_id":"NOTE","target_id":"page of another book","order":0}])");
    write("v_classes.json", "null");
    auto data = read();
    EXPECT_TRUE(data.log().isEmpty());
    data.addTo(book);
    EXPECT_TRUE(links().endsWith("NOTE>p12:2 NOTE>0:0"));
    EXPECT_EQ(rows.links.back().target_code, "page of another book");
    EXPECT_EQ(resource("NOTE").user_id, 99);
    EXPECT_GT(resource("NOTE").assets[0].id, 70);
}

// Maps and lessons name resources by their ids.
TEST_F(SavedData, keepsTheIdsThatThisBookHasNot)
{
    readNavigation(page12);
    write("res.json", R"([{"id":5,"resource_code":"A"},{"id":5000,"resource_code":"B"},
        {"id":7000,"resource_code":"C"},{"id":1e300,"resource_code":"D"}])");
    read().addTo(book);
    EXPECT_GT(resource("A").id, resource("p12").id);
    EXPECT_EQ(resource("B").id, 5000);
    EXPECT_EQ(resource("C").id, 7000);
    EXPECT_EQ(resource("D").id, 7001);
}

TEST_F(SavedData, setsDamagedFilesAside)
{
    write("res.json.damaged1", "from an earlier crash");
    write("res.json", R"([{"id":1,)");
    write("links.json", R"({"not":"a list"})");
    EXPECT_EQ(read().log().size(), 2);
    EXPECT_FALSE(QFile::exists(folder.filePath("res.json")));
    QFile kept(folder.filePath("res.json.damaged2"));
    ASSERT_TRUE(kept.open(QIODevice::ReadOnly));
    EXPECT_EQ(kept.readAll(), R"([{"id":1,)");
}

class UsersFiles : public SavedData {
protected:
    UsersFiles()
    {
        using namespace std::chrono_literals;
        for (const auto& name : { named, deleted, arriving, foreign }) {
            QDir(folder.path()).mkpath("userfiles/" + name);
            write(("userfiles/" + name + "/film.mp4").toUtf8(), "the only copy");
            if (name != arriving)
                std::filesystem::last_write_time(
                    folder.filePath("userfiles/" + name).toStdString(), File::now() - 1h);
        }
        std::filesystem::last_write_time(
            folder.filePath("userfiles/" + arriving).toStdString(), File::now() + 1h);
        save();
    }
    void save()
    {
        write("res.json", R"([{"assets":[{"filename":"userfile:/)" + named.toUtf8() + R"(/film.mp4"}]}])");
    }
    QStringList left() const
    {
        return QDir(folder.filePath("userfiles")).entryList(QDir::Dirs | QDir::NoDotAndDotDot);
    }

    using File = std::filesystem::file_time_type::clock;
    const QString named = "1A2B3C4D-0000-4000-8000-000000000001";
    const QString deleted = "1A2B3C4D-0000-4000-8000-000000000002";
    const QString arriving = "1A2B3C4D-0000-4000-8000-000000000003"; // its resource isn't saved yet
    const QString foreign = "Vacances";
};

TEST_F(UsersFiles, goWithTheirResource)
{
    read();
    EXPECT_EQ(left(), QStringList({ named, arriving, foreign }));
}

TEST_F(UsersFiles, stayWhereverTheyAreNamed)
{
    // One begins within what looks like another code, the next one right behind it.
    const auto text = "1A2B3C4D-0000-4000-8000-0000" + named + deleted;
    write("res.json", R"([{"content":")" + text.toUtf8() + R"("}])");
    read();
    EXPECT_EQ(left().size(), 4);
}

TEST_F(UsersFiles, stayInDoubt)
{
    const std::pair<const char*, std::function<void()>> doubts[] = {
        { "links are set aside",
            [this] {
                write("links.json.damaged1", "[");
            } },
        { "resources are damaged",
            [this] {
                write("res.json", "[");
            } },
        { "resources are gone",
            [this] {
                QFile::remove(folder.filePath("res.json"));
            } },
    };
    for (const auto& [doubt, begin] : doubts) {
        begin();
        for (int opening = 0; opening < 2; ++opening) {
            read();
            EXPECT_EQ(left().size(), 4) << doubt;
            save();
        }
        for (const auto& mark : QDir(folder.path()).entryList({ "*.damaged1" }))
            QFile::remove(folder.filePath(mark));
    }
}
