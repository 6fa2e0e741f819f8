#pragma once

#include "runtime/text/RichText.h"

#include <QTextCharFormat>

class QTextDocument;

// Rich texts as native documents hold them.
namespace runtime::document {

enum Property { // of formats, beside those that Qt knows
    HasBullet = QTextFormat::UserProperty + 1,
    LinkTarget,
    BoxId,
    BoxSize,
};

QTextCharFormat formatOf(const TextStyle& style);
QTextBlockFormat formatOf(const ParagraphStyle& style);
TextStyle styleOf(const QTextCharFormat& format);
ParagraphStyle styleOf(const QTextBlockFormat& format);

void fill(QTextDocument& document, const RichText& text);
RichText read(const QTextDocument& document);

} // namespace runtime::document
