#pragma once

#include <QString>

// The servers of the publisher. Each host is a setting; the path belongs to the server.
namespace library::Addresses {

QString service(); // the web service
QString covers(); // what the name of a cover is appended to
QString probe(); // a public address that tells whether there is a network at all

} // namespace library::Addresses
