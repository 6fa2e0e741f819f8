#pragma once

#include "runtime/events/EventDispatcher.h"

#include <QString>

namespace library::Covers {

// Where to find the cover of that name: in its file, or at the cover server while it is being fetched
// into that file. Nothing without a name.
QString addressOf(const QString& image);

// Tells what becomes of the covers that are being fetched. The info is the name.
runtime::EventDispatcher& arrivals();
inline const runtime::EventType ARRIVED = "coverArrived";
inline const runtime::EventType MISSING = "coverMissing";

} // namespace library::Covers
