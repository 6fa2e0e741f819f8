#include "runtime/system/FileAddress.h"

#include <QDir>
#include <QUrl>

#include <cctype>

namespace runtime {
namespace {

const QString Scheme = "file://";

}

QString fileAddress(const QString& file)
{
    return QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded);
}

QString decoded(const QString& address)
{
    const auto text = address.toUtf8();
    QByteArray bytes;
    // Works on UTF-8 bytes, as one letter may take several escapes: "%C3%A9" becomes "é", while
    // "100%" stays as it is.
    for (qsizetype at = 0; at < text.size(); ++at) {
        // A "%" that begins no escape is one of the name's own.
        const bool isEscape = text[at] == '%' && at + 2 < text.size() && std::isxdigit(uchar(text[at + 1]))
            && std::isxdigit(uchar(text[at + 2]));
        if (isEscape) {
            bytes += QByteArray::fromHex(text.mid(at + 1, 2));
            at += 2;
        } else {
            bytes += text[at];
        }
    }
    return QString::fromUtf8(bytes);
}

QString localFile(const QString& address)
{
    if (!address.startsWith(Scheme + '/', Qt::CaseInsensitive))
        return {};
    const auto file = address.mid(Scheme.size());
    return QFileInfo::exists(file) ? file : decoded(file); // a name may hold "%" itself
}

QString fileInside(const QString& folder, const QString& name)
{
    if (QDir::isAbsolutePath(name))
        return {};
    // The slash at the end matters: from "/data", the name "../database/x" leads to "/database/x",
    // which would pass a comparison with "/data" alone.
    const auto root = QDir::cleanPath(folder) + '/';
    const auto file = QDir::cleanPath(root + name);
    return file.startsWith(root) ? file : QString();
}

bool isInside(const QString& folder, const QString& file)
{
    const auto root = QFileInfo(folder).canonicalFilePath();
    // A canonical path is empty for a file that doesn't exist, so such a file counts as outside.
    return !root.isEmpty() && QFileInfo(file).canonicalFilePath().startsWith(root + '/');
}

} // namespace runtime
