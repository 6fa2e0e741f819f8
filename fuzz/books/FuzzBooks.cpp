/*
 * Passes the same bytes to the XML parser and to the readers of navigation, resources and links.
 * What these accept goes into one BookBuilder, so the parts meet there as in a whole book. Input
 * that a reader turns down is simply left to the next one.
 */
#include "Target.h"

#include "books/LinkList.h"
#include "books/NavigationImport.h"
#include "books/ResourceImport.h"
#include "runtime/values/Xml.h"

using namespace books;

namespace fuzz {

std::vector<QByteArray> seeds()
{
    // The ids fit together across the seeds: the links join r2 and p1, which the resources and the
    // navigation define. Numbers such as 1e999, beyond the range of a double, are there on purpose
    // as well.
    return {
        R"(<?xml version="1.0" encoding="UTF-8"?>
<lim><page><directory>pages</directory></page><page_preview><directory>thumbs</directory></page_preview>
<special_chars><set><name>Signes</name><numCols>2</numCols><item value="&#339;"/></set></special_chars></lim>)",
        R"(<nav default_printable="false"><info><title>Sciences</title><subtitle>A. Martin</subtitle></info>
<section id="v1"><info><section_type>volume</section_type></info><section id="u1">
<page id="p1"><info><sx>2</sx><dx>3</dx><title>2-3</title></info><thumbnail>p1.jpg</thumbnail>
<vector_file type="zoom_correct">s.dat</vector_file><vector_file>p1.dat</vector_file></page></section></section></nav>)",
        R"(<!DOCTYPE res [<!ENTITY mer "La &#233;mer">]><res>
<item id="r1" type="karaoke" display="type1"><title>&mer;</title><background_image x="1.5e1">i</background_image>
<captions_file padding="-3">c</captions_file><resource_file>a.mp3</resource_file></item>
<item id="r2" type="zoom"><resource_file>p1</resource_file><capture_window x="1" y="2" w="3" h="4"/></item>
<item id="r3" type="zip"><launcher_file>i.html;out</launcher_file></item></res>)",
        R"(<links default_bounds_alpha="0.5"><link res_id="r2" target_id="p1" x="12.50" y="1e999" align="top-left"/>
<link res_id="p1" target_id="r2" color="0xFF0000" rotation="-3"/></links>)",
    };
}

// Every file of a book may hold anything, so each reader gets all of them.
void read(const QByteArray& bytes)
{
    runtime::XmlNode::parse(QByteArrayView(bytes));

    // A new builder for each input, so that a failure depends on these bytes alone.
    BookBuilder book({}, {});
    NavigationImport(book, { "zarn:/pages", "thumbs" }).run(bytes);
    if (const auto items = ResourceItem::readAll(bytes)) {
        ResourceImport resources(book);
        for (const auto& item : *items)
            resources.add(item);
    }
    if (const auto links = LinkList::read(bytes))
        links->addTo(book);
}

} // namespace fuzz
