#pragma once

#include "books/ZARNObjectArchive.h"

#include <QIODevice>

#include <optional>

// The index of a book package: one AMF3 byte array that ends where the trailer begins and holds the
// packed AMF3 form of a ZARNObjectArchive.
namespace books::packageIndex {

// Reads the index that begins at `start` and ends at `end`; none when there is no sound one.
std::optional<ZARNObjectArchive> readAt(QIODevice& package, qint64 start, qint64 end);

// Looks for the index that ends at `end`, from there backwards: its own structure gives it away. Costs
// as much as the index is long, however large the package.
std::optional<ZARNObjectArchive> search(QIODevice& package, qint64 end);

QByteArray write(const ZARNObjectArchive& archive);

} // namespace books::packageIndex
