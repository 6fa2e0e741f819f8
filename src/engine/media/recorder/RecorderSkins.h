#pragma once

namespace engine {

// The looks of the voice recorder: "BookRecorderSkin", in which a take is heard before it is kept, and the
// plain "Recorder2Skin".
void addRecorderSkins(); // once, whoever calls

} // namespace engine
