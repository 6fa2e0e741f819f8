#pragma once

#include <QByteArray>

#include <vector>

// What a fuzz target says of its reader; the driver does the rest.
namespace fuzz {

std::vector<QByteArray> seeds(); // sound files, which get damaged
void read(const QByteArray& bytes); // has to come to an end, whatever it is given

} // namespace fuzz
