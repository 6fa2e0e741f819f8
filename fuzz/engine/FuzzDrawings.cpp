/*
 * Reads arbitrary bytes as annotations, draws them and compares them with a second reading of what
 * they are written as. The seeds cover three forms of input: JSON with the XML as its value, bare
 * annotation XML, and a toolBarPack, which is converted before it is read. The forms meet in
 * AnnotationsVO, whose records give the ink that is hit-tested and painted.
 */
#include "Target.h"

#include "engine/board/DataConverter.h"
#include "engine/board/Ink.h"
#include "engine/requests/StoredDocument.h"

#include <QImage>

using namespace engine;

std::vector<QByteArray> fuzz::seeds()
{
    return {
        "{\"value\":\"<root><annotations><draw_data><type>marker</type><data>1 2|3.5 -4e1|5 6</data>"
        "<pos_x>3</pos_x><color_type>255</color_type><line_size>20</line_size><alpha_type>0.5</alpha_type>"
        "</draw_data></annotations></root>\"}",
        "<root><annotations><draw_data><type>line</type><data>10 20|300 40</data><pos_x>1</pos_x>"
        "<line_size>3</line_size><alpha_type>1</alpha_type><line_type>double</line_type></draw_data>"
        "<draw_data><type>round</type><data>10 20|-30 40</data><alpha_type>1</alpha_type></draw_data>"
        "<post_it_data><x>1</x><y>2</y><width>30</width><height>20</height><text><![CDATA[a]]></text>"
        "</post_it_data><text_data><x>1</x><text>b</text></text_data>"
        "<spot_data><type>square</type><data>0 0|10 10</data></spot_data></annotations></root>",
        "<toolBarPack><tools><tool><type>matita</type><arrPoints>10:20|30:40</arrPoints><borderSize>3"
        "</borderSize><borderAlpha>1</borderAlpha></tool><tool><type>postit</type><startX>1</startX></tool>"
        "</tools><spot><type>spot_rettangolo</type><startX>1</startX><endX>9</endX></spot></toolBarPack>",
    };
}

void fuzz::read(const QByteArray& bytes)
{
    auto document = document::xml(QString::fromUtf8(bytes));
    if (document && document->isElement(u"toolBarPack"))
        document = DataConverter::convertLegacyAnnotationsXML(*document, { 1024, 700 });
    // Stands after the conversion, so it covers a failed parse and the converter's result alike.
    if (!document)
        return;

    const auto all = AnnotationsVO::fromXML(*document);
    QImage board(400, 300, QImage::Format_RGB32);
    board.fill(Qt::white);
    QPainter painter(&board);
    painter.setRenderHint(QPainter::Antialiasing);
    for (const auto& record : all.drawDataArray) {
        // A record that gives no ink is left out of the drawing but still takes part in the
        // comparison below.
        if (const auto ink = Ink::of(record, { 2, 3 })) {
            ink->isAt({ 100, 100 });
            ink->paint(painter);
        }
    }
    // Compares with the first reading, not with the input, so values may be normalised once but
    // must be stable from then on. qFatal ends the process, which a fuzzer counts as a crash.
    if (!AnnotationsVO::fromXML(*all.toXML()).isSame(all))
        qFatal("What was written reads differently.");
}
