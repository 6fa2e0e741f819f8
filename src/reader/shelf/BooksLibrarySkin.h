#pragma once

namespace reader {

// What the shelf wears unless the application says otherwise.
void addShelfSkins();

} // namespace reader
