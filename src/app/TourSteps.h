#pragma once

#include "app/Tour.h"

namespace app {

// The main road of the application, from the first login to an open book and back.
void walk(Tour& tour);

} // namespace app
