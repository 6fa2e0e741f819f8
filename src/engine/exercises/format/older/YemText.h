#pragma once

#include <QStringList>

#include <functional>

// How the older format writes its texts. Tags are characters of the text, an answer stands between two
// underscores, and a slash stands between alternatives.
namespace engine::yem {

QString without(QString text, const QStringList& tags); // what stands between the tags stays
QString plain(const QString& text); // for views that have no styles
QString restyled(QString text, const QStringList& tags); // "num", "strong" and "em" become bold and italic

QStringList lines(const QString& text); // without the blanks around the breaks
QStringList rawLines(const QString& text); // with them
// The lines in which a line goes on under its number; none of the tags: the line itself.
QStringList continued(const QString& line, const QStringList& tags);
QStringList alternatives(const QString& text); // the slash of a tag separates nothing

// Puts something else in the place of each answer, from left to right.
QString replaceAnswers(const QString& text, const std::function<QString(const QString& answer)>& replace);

} // namespace engine::yem
