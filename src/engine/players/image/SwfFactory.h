#pragma once

#include "engine/players/frame/WindowFactory.h"
#include "engine/players/image/SwfView.h"
#include "engine/requests/SwfDataRequest.h"

namespace engine {

using SwfFactory = WindowFactory<SwfView, SwfDataRequest, BookApplicationEvent::SWF_DATA_RESULT>;

} // namespace engine
