/*
 * Gives a test a small book as rows in memory and, on request, as a database. The constructor
 * fills `rows` through add() and place() and points the shared PathUtil at a temporary folder;
 * load() then writes an empty database into that folder and runs the import over the rows. A test
 * that wants other content changes `rows` before it calls load(), since nothing is imported
 * earlier. The destructor drops the PathUtil instance again.
 */
#pragma once

#include "books/BookLoad.h"
#include "books/DBAccess.h"
#include "books/PathUtil.h"
#include "books/Schema.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

// A book with two units and three pages, loaded into a database of its own as the import does it.
class TinyBook : public testing::Test {
protected:
    // Section, Page and Settings count on from Book, so they are 13, 14 and 15. The same numbers
    // occur below as resource ids, where 13 is PageOne: the two must not be mixed up.
    enum Type {
        Video = 2,
        InternalLink = 6,
        Book = 12,
        Section,
        Page,
        Settings,
        Drawing = 17,
        Collection = 20,
        Crop = 26
    };
    // The pages follow UnitTwo without a gap because the constructor takes a page's order from the
    // difference: 13 - 12 = 1 for PageOne, 3 for PageThree.
    static constexpr qint64 TheBook = 10, UnitOne = 11, UnitTwo = 12, PageOne = 13, PageTwo = 14,
                            PageThree = 15, Film = 16, PageSettings = 17, ExerciseSettings = 18;
    static constexpr qint64 Publisher = 1;
    static constexpr qint64 Pupil = 99;
    static constexpr books::Session session{ .user_id = Pupil, .book_id = 1, .book_resource_id = TheBook };

    TinyBook()
    {
        rows.resource_types = { { .id = Video, .name = "video", .resource_type_code = "video" },
            { .id = Section, .name = "book_structure", .resource_type_code = "book_structure" },
            { .id = Page, .name = "page", .resource_type_code = "page" },
            { .id = Settings, .name = "settings", .resource_type_code = "settings" },
            { .id = Drawing, .name = "graphic_annotation", .resource_type_code = "graphic_annotation" },
            { .id = Collection, .name = "collection", .resource_type_code = "collection" },
            { .id = Crop, .name = "crop", .resource_type_code = "crop" } };
        rows.learning_types = { { .id = 3,
            .name = "Vidéos",
            .learning_type_code = "video",
            .resource = books::ResourceRow{
                .id = 1, .resource_type_id = 22, .assets = { { .filename = "white.svg" } } } } };

        add(TheBook, Book);
        add(UnitOne, Section);
        add(UnitTwo, Section);
        add(PageOne, Page).assets = { { .filename = "zarn:/p1.movie", .use = "page_swf" } };
        add(PageTwo, Page);
        add(PageThree, Page);
        add(Film, Video).learning_type_id = 3;
        add(PageSettings, Settings).assets
            = { { .filename = "page_single.xml", .use = "settings:pageviewer" } };
        add(ExerciseSettings, Settings).assets
            = { { .filename = "defaults.xml", .use = "settings:exercise" } };

        place(TheBook, 0);
        for (const auto settings : { PageSettings, ExerciseSettings })
            place(settings, TheBook);
        for (const auto unit : { UnitOne, UnitTwo })
            place(unit, TheBook);
        // Two links per page, one to the book and one to its unit, with the same order in both:
        // PageThree is number 3 even as the first page of UnitTwo.
        for (const auto page : { PageOne, PageTwo, PageThree }) {
            place(page, TheBook, page - UnitTwo);
            place(page, page == PageThree ? UnitTwo : UnitOne, page - UnitTwo);
        }
        place(Film, PageOne);
        place(Film, PageTwo);
        books::PathUtil::getInstance().setLocalStore(folder.path());
    }
    ~TinyBook() override { books::PathUtil::dispose(); }

    // Each has its id for a code: "10" is the book.
    books::ResourceRow& add(qint64 id, Type type, qint64 user = Publisher)
    {
        rows.resources.push_back({ .id = id,
            .resource_code = QString::number(id),
            .title = "Titre " + QString::number(id),
            .user_id = user,
            .resource_type_id = type });
        // To be used before the next add(), which may move the rows as the list grows; the
        // constructor uses it within the same statement.
        return rows.resources.back();
    }

    books::LinkRow& place(qint64 resource, qint64 target, double order = 0, qint64 user = Publisher)
    {
        // Numbered from the present count: the constructor makes links 1 to 13, so a test's first
        // own link is 14. Removing an earlier row could give an id twice.
        rows.links.push_back({ .id = qint64(rows.links.size()) + 1,
            .user_id = user,
            .resource_id = resource,
            .target_id = target,
            .order = order });
        return rows.links.back();
    }

    books::BookLoad::Result load()
    {
        // A method that returns a value can't use ASSERT_EQ, so the import runs even when the
        // database couldn't be written.
        EXPECT_EQ(books::writeEmptyDatabase(file()), "");
        return books::BookLoad(file(), rows).run();
    }

    QString file() const { return folder.filePath("db"); }

    // One column of the rows: "13,14".
    static QString column(const runtime::Value& rows, const char* name)
    {
        QStringList texts;
        for (const auto& row : rows.items())
            texts.append(row[name].toText("null"));
        return texts.join(',');
    }

    QTemporaryDir folder;
    books::BookRows rows;
};
