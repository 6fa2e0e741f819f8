/*
 * Reads bytes as markup, passes the text through a QTextDocument and ends the program if the
 * markup that comes out changes when it is read and written again.
 */
#include "Target.h"

#include "runtime/text/RichDocument.h"

#include <QTextDocument>

std::vector<QByteArray> fuzz::seeds()
{
    return {
        "<p align=\"center\"><font face=\"Lato\" size=\"18\" color=\"#ff0000\">Le <b>mot</b></font></p>"
        "<li>un <a href=\"http://a.fr/?b&amp;c\" target=\"_blank\">lien</a></li>\n<p>&#233;<br/>  fin</p>",
        "<TEXTFORMAT LEADING='2'><P ALIGN='JUSTIFY'><I><U>a &lt; b</I></U></P></TEXTFORMAT>",
    };
}

void fuzz::read(const QByteArray& bytes)
{
    const auto text = runtime::RichText::fromMarkup(QString::fromUtf8(bytes));
    QTextDocument document;
    runtime::document::fill(document, text);
    const auto markup = runtime::document::read(document).toMarkup();
    // Compared with the written markup, not with the input, which may be damaged.
    if (runtime::RichText::fromMarkup(markup).toMarkup() != markup)
        qFatal("What was written reads differently.");
}
