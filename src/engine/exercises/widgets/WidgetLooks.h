#pragma once

namespace engine {

// The looks of the keypad and of the windows with pictures.
void addWidgetLooks();

} // namespace engine
