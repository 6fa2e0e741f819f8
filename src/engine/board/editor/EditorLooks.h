#pragma once

namespace engine {

// The looks of the rich-text editor's buttons, in a table. Adds them once.
void addEditorLooks();

} // namespace engine
