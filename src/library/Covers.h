#pragma once

#include "runtime/events/EventDispatcher.h"

#include <QString>

namespace library::Covers {

// Where to find the cover of that name: in its file, or at the cover server while it is being fetched
// into that file. Nothing without a name.
QString addressOf(const QString& image);

// Tells when a cover that was being fetched is there, or won't come. The info is its name.
runtime::EventDispatcher& arrivals();
inline const runtime::EventType ARRIVED = "coverArrived";

} // namespace library::Covers
